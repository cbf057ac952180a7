/** The failures of the secure store that callers recognise, by their whole text. */

export const EKeychainErrors = {
  /** The owner turned down the phone's question before a secret was read. */
  UserCancelled: 'User canceled the operation.',
} as const;

/** `getItem`: the item will never open again. After any other failure it may. */
export const DAMAGED_ITEM_TEXT = 'The stored item is damaged';

/** Part of the failure of every operation while the phone has no screen lock. */
export const NO_SCREEN_LOCK_TEXT = 'Device authentication not set';

/** `encrypt` or `decrypt`: the owner turned down the question for a fingerprint or a face. */
export const CANCEL_FINGERPRINT_ERROR_TEXT = 'fingerprintCanceledByUser';

/** `encrypt` or `decrypt`: the fingerprints or faces have changed since, and the key is lost. */
export const FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT = 'failedEncryptOrDecryptKey';
