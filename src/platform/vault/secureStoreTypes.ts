/** A PIN, readable only after the phone has recognised a fingerprint or a face. Both are base64. */
export interface EncryptedPinRecord {
  encrypted: string;
  iv: string;
}

/** What the phone says when it asks for a fingerprint, a face or the passcode. */
export interface OwnerQuestion {
  title: string;
  cancel: string;
}

export interface SecureStoreOptions {
  /** The items of one service are invisible to every other. */
  service: string;
  /**
   * Asked, in the user's language, before `encrypt` and `decrypt`, and before an item is read that
   * has no PIN. Without a question such items are read silently.
   */
  question?: () => OwnerQuestion;
}

/** Secrets at rest. No error text holds a secret. */
export interface SecureStore {
  /** Gives true once the item is stored and listed. With a PIN, only that PIN opens it again. */
  setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean>;
  /** null if there is no such item, or if it was written with another PIN, or one of the two has none. */
  getItem(key: string, options?: { pin?: string }): Promise<string | null>;
  removeItem(key: string): Promise<void>;
  /** Needs no PIN and asks nothing. */
  hasItem(key: string): Promise<boolean>;
  /** Oldest first. Fails if the list can't be read: an unreadable list is no empty one. */
  getAllKeys(): Promise<string[]>;
  canUseBiometrics(): Promise<boolean>;
  encrypt(value: string): Promise<EncryptedPinRecord>;
  decrypt(encrypted: string, iv: string): Promise<string>;
}
