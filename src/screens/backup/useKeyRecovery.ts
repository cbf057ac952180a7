import { useEffect, useState } from 'react';
import { useAppStateChange } from '@/hooks/useAppStateChange';
import { getErrorMessage } from '@/lib/errors';
import { ONE_HOUR } from '@/lib/time';
import { target } from '@/platform/target';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { askForPin } from '@/repositories/keychain/askForPin';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { currentAuthKeysSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { isMnemonicPhrase, isNVXMnemonic } from '@/services/keys/mnemonic';
import { useSelector } from '@/store/hooks';
import { translate } from '@/translations/translate';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import type { BackupScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

type Navigation = BackupScreenProps<'BackupScreen'>['navigation'];

interface Secrets {
  /** The private key in the format of the current network. Absent if it would not open all coins there. */
  privateKey?: string;
  phrase?: string;
  /** The path that must be chosen on every phone for the phrase's Tavro wallet. Absent if it is the default. */
  tavroPath?: string;
}

/**
 * Returns the current account's secrets once they have been read. If that fails, the screen closes.
 */
export function useKeyRecovery(navigation: Navigation): Secrets | undefined {
  const key = useSelector((state) => currentAuthKeysSelector(state)[0] ?? '');
  const [secrets, setSecrets] = useState<Secrets>();

  // Many people leave this page with the phone's home button. Hours later, somebody else could read the phrase here
  // without PIN or Face ID. A phone that locks itself while its owner writes is soon unlocked again.
  useAppStateChange((absence) => {
    if (secrets && absence > ONE_HOUR) navigation.popTo(EScreens.EnterBackupPhrase);
  });

  useEffect(() => {
    let isCurrent = true;
    let stopBlurListener = () => {};
    const leave = () => navigation.popTo(EScreens.EnterBackupPhrase);
    const retrieve = async (): Promise<string> => {
      const pin =
        target === 'android' ? await askForPin(navigation, 'No PIN was entered') : undefined;
      // The secrets must not stay on the screen behind another tab, nor appear there later:
      // somebody else may take the phone.
      if (isCurrent) stopBlurListener = navigation.addListener('blur', leave);
      const secret = await keychainAccessService.getItem(key, { pin });
      if (!secret) throw new Error(translate('errors.keyNotFoundInKeychain'));
      return secret;
    };

    setSecrets(undefined);
    retrieve().then(
      (secret) => isCurrent && setSecrets({ ...toSecrets(secret), tavroPath: tavroPathOf(secret) }),
      (error) => {
        if (!isCurrent) return;
        leave();
        if (!(error instanceof UserCancelledError)) toast.error(getErrorMessage(error));
      },
    );
    return () => {
      isCurrent = false;
      stopBlurListener();
    };
  }, [key, navigation]);
  return secrets;
}

/** The choice of the path holds for the whole phone, so it does not depend on the network. */
const tavroPathOf = (secret: string): string | undefined =>
  isNVXMnemonic(secret) && appService.settingsManager.isNVXDerivationActive === false
    ? ENVXTavroKeyDerivation.Backup
    : undefined;

/**
 * Derives the key from the stored secret. A phrase is shown even if this network cannot derive a
 * key from it.
 */
function toSecrets(secret: string): Secrets {
  const { wallet } = appService;
  const phrase = isMnemonicPhrase(secret) ? secret : undefined;
  // On the X-Chain and the P-Chain only the phrase opens all addresses, and change goes to new ones.
  if (phrase && wallet.isTavroWallet) return { phrase };
  try {
    const privateKey = phrase
      ? wallet.getPrivateKeyFromMnemonic(phrase)
      : wallet.parseKeyToWalletType(secret);
    if (privateKey) return { privateKey, phrase };
    toast.error(translate(phrase ? 'errors.failedRetrieveKey' : 'errors.failedConvertKey'));
  } catch (error) {
    toast.error(getErrorMessage(error));
  }
  return { phrase };
}
