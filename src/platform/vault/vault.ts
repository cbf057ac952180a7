import type { OwnerDialogTexts } from './secureStoreTypes';

/**
 * The place where a device stores the secrets of one keychain service, which is a name for a group of items.
 * The names of items consist of letters, digits, "-" and "_".
 */
export interface Vault {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
  /**
   * Resolves when the owner has agreed by fingerprint, face or passcode. The error for an owner who declines
   * has the message EKeychainErrors.UserCancelled.
   */
  askOwner(question: OwnerDialogTexts): Promise<void>;
  canUseBiometrics(): Promise<boolean>;
  /**
   * Stores a string that can be read only with a fingerprint or a face. A vault has only one such string,
   * and loses it when the enrolled fingerprints or faces change. Writing and reading fail with
   * CANCEL_FINGERPRINT_ERROR_TEXT if the owner declines.
   */
  writeGuarded(text: string, question: OwnerDialogTexts): Promise<void>;
  readGuarded(question: OwnerDialogTexts): Promise<string | null>;
}
