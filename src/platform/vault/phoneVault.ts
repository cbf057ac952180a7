import * as LocalAuthentication from 'expo-local-authentication';
import * as NativeStore from 'expo-secure-store';
import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  EKeychainErrors,
  NO_SCREEN_LOCK_TEXT,
} from './secureStoreErrors';
import type { OwnerDialogTexts } from './secureStoreTypes';
import { UserCancelledError } from './userCancelledError';
import type { Vault } from './vault';

const GUARDED = 'guarded';

// Both systems report a cancellation only in the error's message. On Android, code 5 means that the
// phone was locked while the dialog was open.
const isCancelled = (error: unknown): boolean =>
  error instanceof Error &&
  /User canceled the (authentication|operation)|\(code: 5\)|Timeout/.test(error.message);

async function requireScreenLock(): Promise<void> {
  const level = await LocalAuthentication.getEnrolledLevelAsync();
  if (level === LocalAuthentication.SecurityLevel.NONE) throw new Error(NO_SCREEN_LOCK_TEXT);
}

/** Stores secrets in Android's key store or the iPhone's keychain. This has not been tried on a device. */
export function phoneVault(service: string): Vault {
  const options = {
    keychainService: service,
    // With the stricter WHEN_PASSCODE_SET_THIS_DEVICE_ONLY an iPhone would delete all items as soon as its
    // owner removes the passcode.
    keychainAccessible: NativeStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY,
  };
  const guardedOptions = ({ title }: OwnerDialogTexts) => ({
    ...options,
    requireAuthentication: true,
    authenticationPrompt: title,
  });
  const recogniseCancellation = <T>(operation: Promise<T>): Promise<T> =>
    operation.catch((error: unknown) => {
      throw isCancelled(error)
        ? new UserCancelledError(CANCEL_FINGERPRINT_ERROR_TEXT, { cause: error })
        : error;
    });

  return {
    // Android also returns null if it has lost the key that encrypts the items of the service.
    async read(name) {
      await requireScreenLock();
      return NativeStore.getItemAsync(name, options);
    },
    async write(name, text) {
      await requireScreenLock();
      await NativeStore.setItemAsync(name, text, options);
    },
    async remove(name) {
      await requireScreenLock();
      await NativeStore.deleteItemAsync(name, options);
    },
    async askOwner({ title, cancel }) {
      const result = await LocalAuthentication.authenticateAsync({
        promptMessage: title,
        cancelLabel: cancel,
      });
      if (result.success) return;
      if (/cancel/.test(result.error)) throw new UserCancelledError(EKeychainErrors.UserCancelled);
      throw new Error(`The phone did not recognise its owner (${result.error})`);
    },
    canUseBiometrics: async () => NativeStore.canUseBiometricAuthentication(),
    writeGuarded: (text, question) =>
      recogniseCancellation(NativeStore.setItemAsync(GUARDED, text, guardedOptions(question))),
    readGuarded: (question) =>
      recogniseCancellation(NativeStore.getItemAsync(GUARDED, guardedOptions(question))),
  };
}
