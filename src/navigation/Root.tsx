import { useState } from 'react';
import { SafeAreaListener } from 'react-native-safe-area-context';
import { windowMetrics } from '@/platform/layout/windowMetrics';
import { target } from '@/platform/target';
import { Colors } from '@/theme/theme';
import { App } from './App';

/**
 * Loads the app once the window's size and insets are known, since all sizes are computed from them only
 * once. Android can run this code before it has laid out the window.
 */
export function Root() {
  const [isReady, setReady] = useState(target !== 'android' || windowMetrics.atStart !== null);
  if (isReady) return <App />;
  return (
    <SafeAreaListener
      onChange={(metrics) => {
        windowMetrics.atStart = metrics;
        setReady(true);
      }}
      style={{ backgroundColor: Colors.black }}
      testID="Root-WindowListener"
    />
  );
}
