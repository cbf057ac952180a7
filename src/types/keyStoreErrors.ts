// What the key store of the device says when it fails. Callers compare these texts exactly.

export const EKeychainErrors = { UserCancelled: 'User canceled the operation.' } as const;

/** The user closed the fingerprint prompt while the PIN was sealed or opened. */
export const CANCEL_FINGERPRINT_ERROR_TEXT = 'Fingerprint operation canceled by user';
/** The biometric key is gone or no longer valid, such as after a new finger was added. */
export const FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT = 'Failed to encrypt or decrypt key';
/** Part of the failure on a device without screen lock. */
export const NO_DEVICE_AUTHENTICATION_ERROR_TEXT = 'Device authentication not set';
