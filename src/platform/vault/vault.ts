import type { OwnerQuestion } from './secureStoreTypes';

/**
 * The place where a device stores the secrets of one service. The names of items consist of letters,
 * digits, "-" and "_".
 */
export interface Vault {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
  /** Throws EKeychainErrors.UserCancelled unless the owner agrees by fingerprint, face or passcode. */
  askOwner(question: OwnerQuestion): Promise<void>;
  canUseBiometrics(): Promise<boolean>;
  /**
   * Stores the guarded string, of which each service has only one. It can be read only with a fingerprint
   * or a face, and is lost when the enrolled ones change. Writing and reading fail with
   * CANCEL_FINGERPRINT_ERROR_TEXT if the owner declines.
   */
  writeGuarded(text: string, question: OwnerQuestion): Promise<void>;
  readGuarded(question: OwnerQuestion): Promise<string | null>;
}
