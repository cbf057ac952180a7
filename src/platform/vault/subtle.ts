import { subtle as quickSubtle } from 'react-native-quick-crypto';

type Bytes = Uint8Array<ArrayBuffer>;
type KeyUse = 'deriveKey' | 'encrypt' | 'decrypt';
interface AesGcm {
  name: 'AES-GCM';
  iv: Bytes;
  additionalData: Bytes;
}

/** The part of WebCrypto's `SubtleCrypto` that `sealing.ts` needs. */
export interface Subtle<Key = object> {
  importKey(
    format: 'raw',
    data: Bytes,
    algorithm: { name: 'PBKDF2' | 'AES-GCM' },
    extractable: boolean,
    uses: KeyUse[],
  ): Promise<Key>;
  deriveKey(
    algorithm: { name: 'PBKDF2'; hash: 'SHA-256'; salt: Bytes; iterations: number },
    key: Key,
    derived: { name: 'AES-GCM'; length: 256 },
    extractable: boolean,
    uses: KeyUse[],
  ): Promise<Key>;
  encrypt(algorithm: AesGcm, key: Key, data: Bytes): Promise<ArrayBuffer>;
  decrypt(algorithm: AesGcm, key: Key, data: Bytes): Promise<ArrayBuffer>;
}

/** The native module has not been tried on a device. Browsers use their own WebCrypto. */
export const subtle: Subtle = quickSubtle;
