import { useEffect } from 'react';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';
import type { MainScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/**
 * If the account has no key, opens the page where the user can enter one: without it the browser build
 * cannot sign anything.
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
