import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  EKeychainErrors,
  NO_SCREEN_LOCK_TEXT,
} from '../vault/secureStoreErrors';
import { UserCancelledError } from '../vault/userCancelledError';
import type { Vault } from '../vault/vault';
import { ownerAgrees, phoneSettings } from './owner';

/** The key store of the simulated phone. It must not hold real keys, since the browser stores them unencrypted. */
export function previewVault(service: string): Vault {
  const storageKey = (name: string) => `previewVault:${service}:${name}`;
  const guardedKey = storageKey('guarded');
  const requireScreenLock = () => {
    if (!phoneSettings().hasScreenLock) throw new Error(NO_SCREEN_LOCK_TEXT);
  };
  const requireFingerprint = async (title: string, cancel: string) => {
    if (!phoneSettings().hasFingerprints) throw new Error('No biometrics are currently enrolled');
    if (!(await ownerAgrees(title, cancel)))
      throw new UserCancelledError(CANCEL_FINGERPRINT_ERROR_TEXT);
  };

  return {
    async read(name) {
      requireScreenLock();
      return localStorage.getItem(storageKey(name));
    },
    async write(name, text) {
      requireScreenLock();
      localStorage.setItem(storageKey(name), text);
    },
    async remove(name) {
      requireScreenLock();
      localStorage.removeItem(storageKey(name));
    },
    async askOwner({ title, cancel }) {
      if (!(await ownerAgrees(title, cancel)))
        throw new UserCancelledError(EKeychainErrors.UserCancelled);
    },
    canUseBiometrics: async () => phoneSettings().hasFingerprints,
    async writeGuarded(text, { title, cancel }) {
      await requireFingerprint(title, cancel);
      localStorage.setItem(guardedKey, JSON.stringify([phoneSettings().fingerprintChanges, text]));
    },
    async readGuarded({ title, cancel }) {
      const [fingerprintChanges, text] = JSON.parse(localStorage.getItem(guardedKey) ?? '[]');
      if (fingerprintChanges !== phoneSettings().fingerprintChanges) return null;
      await requireFingerprint(title, cancel);
      return text;
    },
  };
}
