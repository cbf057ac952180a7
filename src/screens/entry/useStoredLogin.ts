import { useEvent } from '@/hooks/useEvent';
import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import { resetAccountActionCreator } from '@/store/account/actions';
import { useDispatch } from '@/store/hooks';
import type { AuthRecord } from '@/types/accounts';
import { WA_PERM } from '@/types/contractNames';
import type { RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

const { ImportAccount, Main, SelectAccount, Start } = EScreens;

/** Returns the account with one of its passkeys selected, even if the user has typed the phrase since then. */
function withPasskey(auth: AuthRecord): AuthRecord[] {
  const selectedWaKey = [auth.selectedWaKey, ...(auth.waKeys ?? [])].find((key) =>
    key?.fullKey.startsWith('PUB_WA_'),
  );
  return selectedWaKey ? [{ ...auth, selectedWaKey, permission: WA_PERM }] : [];
}

/**
 * Returns the handler of the start screen's log-in button. If the phone has keys, or the browser
 * passkeys, the user chooses one of their accounts, on Android after entering the PIN. Otherwise
 * the user types a phrase or key.
 */
export function useStoredLogin(navigation: RootScreenProps<'Start'>['navigation']): () => void {
  const dispatch = useDispatch();
  return useEvent(async () => {
    // The second press of a double tap arrives when the accounts are listed, and would empty the list.
    if (!navigation.isFocused()) return;
    dispatch(resetAccountActionCreator());
    if (target === 'web') {
      await tolvaneAccountsService.initialize();
      // These passkeys are still in the browser, and their owners may have lost the recovery phrase.
      const keyAccounts = tolvaneAccountsService.getList().flatMap(withPasskey);
      if (keyAccounts.length === 0) return navigation.navigate(ImportAccount);
      return navigation.navigate(ImportAccount, { screen: SelectAccount, params: { keyAccounts } });
    }

    // The key store itself tells the user why it cannot be read.
    const availableKeys = await keychainAccessService.getAllKeys().catch(() => undefined);
    if (!availableKeys) return;
    if (availableKeys.length === 0) return navigation.navigate(ImportAccount);
    if (target === 'ios') {
      return navigation.navigate(ImportAccount, { initial: SelectAccount, availableKeys });
    }
    // `Main` begins with the PIN screen.
    navigation.navigate(Main, {
      onEnterSuccess: (pinScreen) =>
        pinScreen.reset({
          index: 1,
          routes: [
            { name: Start },
            {
              name: ImportAccount,
              params: { availableKeys },
              state: { routes: [{ name: SelectAccount }] },
            },
          ],
        }),
    });
  });
}
