import type { OwnerQuestion } from './secureStoreTypes';

/** What a device keeps for one service: texts under names of letters, digits, "-" and "_". */
export interface Vault {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
  /** Fails with EKeychainErrors.UserCancelled unless the owner agrees by fingerprint, face or passcode. */
  askOwner(question: OwnerQuestion): Promise<void>;
  canUseBiometrics(): Promise<boolean>;
  /**
   * One text that only a fingerprint or a face opens, and that is lost when these change. Both fail
   * with CANCEL_FINGERPRINT_ERROR_TEXT if the owner turns the question down.
   */
  writeGuarded(text: string, question: OwnerQuestion): Promise<void>;
  readGuarded(question: OwnerQuestion): Promise<string | null>;
}
