import { useEffect } from 'react';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';
import type { MainScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/**
 * If the web build has no key to sign with for the account, opens the page where the user can enter or
 * choose one.
 */
export function useAskForKey(navigation: MainScreenProps<'MainTab'>['navigation']): void {
  const lacksKey = useSelector((state) => {
    const auth = currentAuthSelector(state);
    return target === 'web' && auth !== undefined && !auth.selectedWaKey;
  });
  useEffect(() => {
    if (lacksKey) navigation.navigate(EScreens.MainTab, { screen: EScreens.Devices });
  }, [lacksKey, navigation]);
}
