/** An encrypted PIN and its initialisation vector, both in base64. */
export interface EncryptedPinRecord {
  encrypted: string;
  iv: string;
}

/** The texts of the phone's dialog for a fingerprint, a face or the passcode. */
export interface OwnerDialogTexts {
  title: string;
  cancel: string;
}

export interface SecureStoreOptions {
  /** Each service sees only its own items. */
  service: string;
  /**
   * Returns the texts of the phone's dialog in the user's language. The phone shows the dialog before
   * `encrypt` and `decrypt`, and before it reads an item without a PIN. If this option is missing, such
   * items are read without a dialog.
   */
  question?: () => OwnerDialogTexts;
}

/** Stores secrets. No error message contains one. */
export interface SecureStore {
  /** Returns true once the item is stored and listed. If a PIN is given, only that PIN opens the item. */
  setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean>;
  /** Returns null if there is no such item, or if `pin` differs from the one given to `setItem`. */
  getItem(key: string, options?: { pin?: string }): Promise<string | null>;
  removeItem(key: string): Promise<void>;
  /** Needs no PIN and shows no dialog. */
  hasItem(key: string): Promise<boolean>;
  /** Returns the keys, oldest first. Throws if the list cannot be read. */
  getAllKeys(): Promise<string[]>;
  canUseBiometrics(): Promise<boolean>;
  /**
   * Encrypts the PIN under a new key, which the phone releases only for a fingerprint or a face. What was
   * encrypted before can no longer be decrypted.
   */
  encrypt(pin: string): Promise<EncryptedPinRecord>;
  decrypt(encrypted: string, iv: string): Promise<string>;
}
