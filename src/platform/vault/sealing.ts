import { base64 } from '@scure/base';
import { randomBytes } from './random';
import { DAMAGED_ITEM_TEXT } from './secureStoreErrors';
import { subtle } from './subtle';

type Bytes = Uint8Array<ArrayBuffer>;

/** PBKDF2 iterations for new items; each item stores its own number. A phone needs about half a second. */
const ITERATIONS = 600_000;

const utf8 = (text: string): Bytes => new TextEncoder().encode(text);

function decode(text: string): Bytes {
  try {
    return new Uint8Array(base64.decode(text));
  } catch {
    throw new Error(DAMAGED_ITEM_TEXT);
  }
}

async function keyOfPin(pin: string, salt: Bytes, iterations: number): Promise<object> {
  const material = await subtle.importKey('raw', utf8(pin), { name: 'PBKDF2' }, false, [
    'deriveKey',
  ]);
  return subtle.deriveKey(
    { name: 'PBKDF2', hash: 'SHA-256', salt, iterations },
    material,
    { name: 'AES-GCM', length: 256 },
    false,
    ['encrypt', 'decrypt'],
  );
}

// The purpose is authenticated with the ciphertext, so an item that was moved elsewhere does not open.
const aesGcm = (iv: Bytes, purpose: readonly unknown[]) =>
  ({ name: 'AES-GCM', iv, additionalData: utf8(JSON.stringify(purpose)) }) as const;

/** Encrypts a string under a PIN, for one place. Returns "pin1.ITERATIONS.SALT.IV.CIPHERTEXT" in base64. */
export async function sealWithPin(text: string, pin: string, place: string[]): Promise<string> {
  const salt = randomBytes(16);
  const iv = randomBytes(12);
  const key = await keyOfPin(pin, salt, ITERATIONS);
  const sealed = await subtle.encrypt(aesGcm(iv, ['pin1', ITERATIONS, ...place]), key, utf8(text));
  const parts = [salt, iv, new Uint8Array(sealed)].map((bytes) => base64.encode(bytes));
  return ['pin1', ITERATIONS, ...parts].join('.');
}

const sealedPattern =
  /^pin1\.([1-9]\d{0,6})\.([A-Za-z\d+/=]+)\.([A-Za-z\d+/=]+)\.([A-Za-z\d+/=]+)$/;

export const isSealedWithPin = (stored: string): boolean => sealedPattern.test(stored);

/** Returns null if the string was sealed with another PIN or for another place. */
export async function openWithPin(
  stored: string,
  pin: string,
  place: string[],
): Promise<string | null> {
  const [, count, salt, iv, sealed] = sealedPattern.exec(stored) ?? [];
  if (!count || !salt || !iv || !sealed) throw new Error(DAMAGED_ITEM_TEXT);
  const iterations = Number(count);
  const key = await keyOfPin(pin, decode(salt), iterations);
  const algorithm = aesGcm(decode(iv), ['pin1', iterations, ...place]);
  try {
    return new TextDecoder().decode(await subtle.decrypt(algorithm, key, decode(sealed)));
  } catch {
    return null;
  }
}

const importKey = (key: Bytes) =>
  subtle.importKey('raw', key, { name: 'AES-GCM' }, false, ['encrypt', 'decrypt']);

/** Encrypts a string under a key of 32 bytes, which is given in base64. */
export async function sealWithKey(text: string, key: string, purpose: string[]) {
  const iv = randomBytes(12);
  const sealed = await subtle.encrypt(
    aesGcm(iv, purpose),
    await importKey(decode(key)),
    utf8(text),
  );
  return { encrypted: base64.encode(new Uint8Array(sealed)), iv: base64.encode(iv) };
}

/** Throws if the key or the purpose is another one, or if the data has been changed. */
export async function openWithKey(
  { encrypted, iv }: { encrypted: string; iv: string },
  key: string,
  purpose: string[],
): Promise<string> {
  const algorithm = aesGcm(decode(iv), purpose);
  const text = await subtle.decrypt(algorithm, await importKey(decode(key)), decode(encrypted));
  return new TextDecoder().decode(text);
}
