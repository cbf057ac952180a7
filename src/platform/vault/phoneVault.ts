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

// Android's texts (its code 5: the phone was locked meanwhile), then the iPhone's.
const isCancelled = (error: unknown): boolean =>
  error instanceof Error &&
  /User canceled the (authentication|operation)|\(code: 5\)|Timeout/.test(error.message);

async function needScreenLock(): Promise<void> {
  const level = await LocalAuthentication.getEnrolledLevelAsync();
  if (level === LocalAuthentication.SecurityLevel.NONE) throw new Error(NO_SCREEN_LOCK_TEXT);
}

/** Android's key store, the iPhone's keychain. Untried on a device; written after their sources. */
export function phoneVault(service: string): Vault {
  const options = {
    keychainService: service,
    // Not the class that also wants a passcode: its items are deleted when the passcode is removed.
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
    // Android also gives null when its wrapping key is gone; then every item of the service is.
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
      const answer = await LocalAuthentication.authenticateAsync({
        promptMessage: title,
        cancelLabel: cancel,
      });
      if (answer.success) return;
      if (/cancel/.test(answer.error)) throw new UserCancelledError(EKeychainErrors.UserCancelled);
      throw new Error(`The phone did not recognise its owner (${answer.error})`);
    },
    canUseBiometrics: async () => NativeStore.canUseBiometricAuthentication(),
    writeGuarded: (text, question) =>
      cancellable(NativeStore.setItemAsync(GUARDED, text, guarded(question))),
    readGuarded: (question) => cancellable(NativeStore.getItemAsync(GUARDED, guarded(question))),
  };
}
