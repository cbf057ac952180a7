import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  EKeychainErrors,
  NO_SCREEN_LOCK_TEXT,
} from '../vault/secureStoreErrors';
import { UserCancelledError } from '../vault/userCancelledError';
import type { Vault } from '../vault/vault';
import { enrolment, ownerAgrees } from './owner';

/** The key store of the simulated phone. Its items are readable in the browser, so it must hold no real keys. */
export function previewVault(service: string): Vault {
  const place = (name: string) => `previewVault:${service}:${name}`;
  const guarded = place('guarded');
  const needScreenLock = () => {
    if (!enrolment().hasScreenLock) throw new Error(NO_SCREEN_LOCK_TEXT);
  };
  const needFingerprint = async (title: string, cancel: string) => {
    if (!enrolment().hasFingerprints) throw new Error('No biometrics are currently enrolled');
    if (!(await ownerAgrees(title, cancel)))
      throw new UserCancelledError(CANCEL_FINGERPRINT_ERROR_TEXT);
  };

  return {
    async read(name) {
      needScreenLock();
      return localStorage.getItem(place(name));
    },
    async write(name, text) {
      needScreenLock();
      localStorage.setItem(place(name), text);
    },
    async remove(name) {
      needScreenLock();
      localStorage.removeItem(place(name));
    },
    async askOwner({ title, cancel }) {
      if (!(await ownerAgrees(title, cancel)))
        throw new UserCancelledError(EKeychainErrors.UserCancelled);
    },
    canUseBiometrics: async () => enrolment().hasFingerprints,
    async writeGuarded(text, { title, cancel }) {
      await needFingerprint(title, cancel);
      localStorage.setItem(guarded, JSON.stringify([enrolment().fingerprintSet, text]));
    },
    async readGuarded({ title, cancel }) {
      const [fingerprintSet, text] = JSON.parse(localStorage.getItem(guarded) ?? '[]');
      if (fingerprintSet !== enrolment().fingerprintSet) return null;
      await needFingerprint(title, cancel);
      return text;
    },
  };
}
