import type { ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { simulatedPhone } from '../simulatedPhone';

/** Gives the app the insets of the simulated phone, because the browser reports none. */
export function PhoneInsets({ children }: { children: ReactNode }) {
  if (!simulatedPhone) return children;
  return (
    <SafeAreaInsetsContext.Provider value={simulatedPhone.insets}>
      {children}
    </SafeAreaInsetsContext.Provider>
  );
}
