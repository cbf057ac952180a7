import * as LocalAuthentication from 'expo-local-authentication';
import * as NativeStore from 'expo-secure-store';
import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  EKeychainErrors,
  NO_SCREEN_LOCK_TEXT,
} from './secureStoreErrors';
import type { OwnerQuestion } from './secureStoreTypes';
import { UserCancelledError } from './userCancelledError';
import type { Vault } from './vault';

const GUARDED = 'guarded';

// Both systems report a cancellation only in the message. Android's code 5 means that the phone was
// locked meanwhile.
const isCancelled = (error: unknown): boolean =>
  error instanceof Error &&
  /User canceled the (authentication|operation)|\(code: 5\)|Timeout/.test(error.message);

async function needScreenLock(): Promise<void> {
  const level = await LocalAuthentication.getEnrolledLevelAsync();
  if (level === LocalAuthentication.SecurityLevel.NONE) throw new Error(NO_SCREEN_LOCK_TEXT);
}

/** Stores secrets in Android's key store or the iPhone's keychain. This has not been tried on a device. */
export function phoneVault(service: string): Vault {
  const options = {
    keychainService: service,
    // Items of the class that also requires a passcode are deleted when the passcode is removed.
    keychainAccessible: NativeStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY,
  };
  const guarded = ({ title }: OwnerQuestion) => ({
    ...options,
    requireAuthentication: true,
    authenticationPrompt: title,
  });
  const cancellable = <T>(work: Promise<T>): Promise<T> =>
    work.catch((error: unknown) => {
      throw isCancelled(error)
        ? new UserCancelledError(CANCEL_FINGERPRINT_ERROR_TEXT, { cause: error })
        : error;
    });

  return {
    // Android also returns null when its wrapping key is lost, and every item of the service with it.
    async read(name) {
      await needScreenLock();
      return NativeStore.getItemAsync(name, options);
    },
    async write(name, text) {
      await needScreenLock();
      await NativeStore.setItemAsync(name, text, options);
    },
    async remove(name) {
      await needScreenLock();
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
      cancellable(NativeStore.setItemAsync(GUARDED, text, guarded(question))),
    readGuarded: (question) => cancellable(NativeStore.getItemAsync(GUARDED, guarded(question))),
  };
}
