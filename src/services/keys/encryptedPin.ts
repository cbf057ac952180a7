import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { loadStoredJson } from '@/lib/storedJson';
import type { EncryptedPinRecord } from '@/platform/vault/secureStoreTypes';
import { EStoreKeys } from '@/types/storeKeys';

// The PIN, encrypted so that only a fingerprint or a face can decrypt it. It exists only while
// biometrics are turned on.

const isEncryptedPin = (value: unknown): value is EncryptedPinRecord =>
  typeof value === 'object' &&
  value !== null &&
  'encrypted' in value &&
  'iv' in value &&
  [value.encrypted, value.iv].every((text) => typeof text === 'string' && text !== '');

export const getEncryptedPinCodeData = (): Promise<EncryptedPinRecord | undefined> =>
  loadStoredJson(EStoreKeys.EncryptedPinCodeData, isEncryptedPin);

export const saveEncryptedPinCodeData = (record: EncryptedPinRecord): Promise<void> =>
  AsyncWrapperStorage.setItem(EStoreKeys.EncryptedPinCodeData, JSON.stringify(record));

export const removeEncryptedPinCodeData = (): Promise<void> =>
  AsyncWrapperStorage.removeItem(EStoreKeys.EncryptedPinCodeData);
