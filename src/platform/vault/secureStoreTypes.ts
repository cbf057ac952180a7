/** An encrypted PIN, whose key the phone releases only for a fingerprint or a face. Both are base64. */
export interface EncryptedPinRecord {
  encrypted: string;
  iv: string;
}

/** The texts of the phone's dialog for a fingerprint, a face or the passcode. */
export interface OwnerQuestion {
  title: string;
  cancel: string;
}

export interface SecureStoreOptions {
  /** Each service sees only its own items. */
  service: string;
  /**
   * Returns the dialog's texts in the user's language. The phone shows it before `encrypt` and
   * `decrypt`, and before it reads an item without a PIN. By default such items are read silently.
   */
  question?: () => OwnerQuestion;
}

/** Stores secrets. No error message contains one. */
export interface SecureStore {
  /** Returns true once the item is stored and listed. With a PIN, only that PIN opens it again. */
  setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean>;
  /** Returns null if there is no such item, or if it was stored with another PIN or without one. */
  getItem(key: string, options?: { pin?: string }): Promise<string | null>;
  removeItem(key: string): Promise<void>;
  /** This needs no PIN and shows no dialog. */
  hasItem(key: string): Promise<boolean>;
  /** Returns the keys, oldest first. It throws if the list is unreadable, which does not mean empty. */
  getAllKeys(): Promise<string[]>;
  canUseBiometrics(): Promise<boolean>;
  encrypt(value: string): Promise<EncryptedPinRecord>;
  decrypt(encrypted: string, iv: string): Promise<string>;
}
