import { useRef, useState } from 'react';
import { type ExplainedKeyError, explainKeyError } from '@/components/accounts/explainKeyError';
import { useEvent } from '@/hooks/useEvent';
import { useIsMounted } from '@/hooks/useIsMounted';
import { EErrorCodes } from '@/lib/errors';
import { target } from '@/platform/target';
import { leaveScreen } from '@/services/navigation';
import {
  getAccountsForPbKey,
  type OpenedSecret,
  openSecret,
} from '@/store/account/accountsOfTypedKey';
import { withKeyInMemory } from '@/store/account/keyInMemory';
import { loginOrSelectAccount } from '@/store/account/loginOrSelectAccount';
import { storeSecret } from '@/store/account/storeSecret';
import { useDispatch } from '@/store/hooks';
import type { AuthRecord } from '@/types/accounts';
import { ERequestStatusType } from '@/types/enums';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { ImportAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/** What the user has chosen to type. The actual kind is detected from the text. */
export type SecretKind = 'recoveryPhrase' | 'privateKey';

const noAccounts: Record<SecretKind, string> = {
  privateKey: EErrorCodes.NoAccountsFoundForPrivateKey,
  recoveryPhrase: EErrorCodes.NoAccountsFoundForMnemonicPhrase,
};

/**
 * Logs in with a typed phrase or private key, and opens the wallet or the choice between its
 * accounts. `onStored` runs when the key store has the secret, so that the form can drop it.
 */
export function useLogin(
  navigation: ImportAccountScreenProps<'WelcomeBack'>['navigation'],
  onStored: () => void,
) {
  const dispatch = useDispatch();
  const [requestStatus, setRequestStatus] = useState<ERequestStatusType>();
  const [failure, setFailure] = useState<ExplainedKeyError>();
  const isMounted = useIsMounted();
  const isRunning = useRef(false);

  const showFailure = (error: unknown, text: string) => {
    // The error is not logged, because its message may contain the secret.
    debug.error('Error while login');
    setRequestStatus(ERequestStatusType.error);
    setFailure(explainKeyError(error, text));
  };

  const storeAndEnter = async (
    opened: OpenedSecret,
    accounts: AuthRecord[],
    screen: Pick<PinCodeNavigation, 'dispatch'>,
    pin?: string,
  ) => {
    const stored = await storeSecret(opened, accounts, pin);
    onStored();
    const auths = await Promise.all(stored.map(withKeyInMemory));
    const succeed = () => setRequestStatus(ERequestStatusType.success);
    await dispatch(loginOrSelectAccount(opened.secret, auths, screen, succeed, isMounted));
  };

  const tryLogin = useEvent(async (text: string, kind: SecretKind): Promise<void> => {
    if (isRunning.current) return;
    isRunning.current = true;
    setRequestStatus(ERequestStatusType.pending);
    try {
      const opened = await dispatch(openSecret(text));
      const accounts = await dispatch(getAccountsForPbKey(opened.publicKey));
      if (accounts.length === 0) throw new Error(noAccounts[kind]);
      // The user may have left the screen meanwhile.
      if (!isMounted()) return;
      if (target === 'android') {
        // `Main` begins with the PIN screen.
        navigation.navigate(EScreens.Main, {
          onEnterSuccess: (pinScreen, pin) =>
            storeAndEnter(opened, accounts, pinScreen, pin).catch((error) => {
              showFailure(error, text);
              leaveScreen(pinScreen);
            }),
        });
      } else {
        await storeAndEnter(opened, accounts, navigation);
      }
      // On Android the PIN screen has only just opened. If the user comes back from it, the form must
      // be usable again.
      setRequestStatus(ERequestStatusType.success);
    } catch (error) {
      showFailure(error, text);
    } finally {
      isRunning.current = false;
    }
  });

  return {
    requestStatus,
    errorMessage: failure?.message ?? null,
    advice: failure?.advice,
    tryLogin,
    setErrorMessage: (message: string | null) => setFailure(message ? { message } : undefined),
  };
}
