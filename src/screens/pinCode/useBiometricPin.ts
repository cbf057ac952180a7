import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { errorMessageKey, getErrorMessage } from '@/lib/errors';
import { FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT } from '@/platform/vault/secureStoreErrors';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { toast } from '@/services/feedback/toast';
import { getEncryptedPinCodeData, removeEncryptedPinCodeData } from '@/services/keys/encryptedPin';
import { MAX_AVAILABLE_ATTEMPTS } from '@/store/entryAttempts/lockOut';
import { useSelector } from '@/store/hooks';
import { attemptsCountSelector } from '@/store/selectors/entryAttempts';
import { translate } from '@/translations/translate';

/**
 * Asks once for the fingerprint or face that decrypts the PIN, if the user has enabled this. After
 * a lockout the PIN has to be typed.
 */
export function useBiometricPin(isAllowed: boolean, submitPin: (pin: string) => unknown): void {
  const navigation = useNavigation();
  const attemptsCount = useSelector(attemptsCountSelector);
  const isOffered = isAllowed && attemptsCount <= MAX_AVAILABLE_ATTEMPTS;
  const wasAsked = useRef(false);

  const ask = useEvent(async (): Promise<void> => {
    const record = await getEncryptedPinCodeData().catch(() => undefined);
    if (!record) return;
    try {
      if (!(await keychainAccessService.canUseBiometrics())) return;
      const pin = await keychainAccessService.decrypt(record.encrypted, record.iv);
      if (typeof pin === 'string' && navigation.isFocused()) submitPin(pin);
    } catch (error) {
      if (error instanceof UserCancelledError) return;
      const text = getErrorMessage(error);
      // The phone's fingerprints or faces have changed, so this PIN can never be decrypted again.
      if (text === FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT) await removeEncryptedPinCodeData();
      toast.error(translate(errorMessageKey(text)));
    }
  });

  useEffect(() => {
    if (!isOffered || wasAsked.current) return;
    wasAsked.current = true;
    ask();
  }, [isOffered, ask]);
}
