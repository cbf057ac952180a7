import type { OwnerQuestion } from './secureStoreTypes';

/** The strings that a device stores for one service. Names consist of letters, digits, "-" and "_". */
export interface Vault {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
  /** Throws EKeychainErrors.UserCancelled unless the owner agrees by fingerprint, face or passcode. */
  askOwner(question: OwnerQuestion): Promise<void>;
  canUseBiometrics(): Promise<boolean>;
  /**
   * Stores the one string that only a fingerprint or a face opens, and that is lost when these change.
   * Writing and reading throw CANCEL_FINGERPRINT_ERROR_TEXT if the owner declines.
   */
  writeGuarded(text: string, question: OwnerQuestion): Promise<void>;
  readGuarded(question: OwnerQuestion): Promise<string | null>;
}
