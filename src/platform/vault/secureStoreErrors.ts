// Callers recognise these failures of the secure store by the whole text of the error.

export const EKeychainErrors = {
  /** The owner declined to confirm by fingerprint, face or passcode that a secret may be read. */
  UserCancelled: 'User canceled the operation.',
} as const;

/** `getItem` fails with this if the item can never be read again. After other failures a retry may succeed. */
export const DAMAGED_ITEM_TEXT = 'The stored item is damaged';

/** Every operation fails with this text while the phone has no screen lock. */
export const NO_SCREEN_LOCK_TEXT = 'Device authentication not set';

/** `encrypt` and `decrypt` fail with this if the owner declines to show a fingerprint or face. */
export const CANCEL_FINGERPRINT_ERROR_TEXT = 'fingerprintCanceledByUser';

/** `decrypt` fails with this if the key is lost, because the enrolled fingerprints or faces have changed. */
export const FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT = 'failedEncryptOrDecryptKey';
