import { base64 } from '@scure/base';
import { randomBytes } from './random';
import { DAMAGED_ITEM_TEXT } from './secureStoreErrors';
import { subtle } from './subtle';

type Bytes = Uint8Array<ArrayBuffer>;

/** New items are sealed with this number of iterations, which takes a phone about half a second. */
const ITERATIONS = 600_000;

const utf8 = (text: string): Bytes => new TextEncoder().encode(text);

function decode(text: string): Bytes {
  try {
    return new Uint8Array(base64.decode(text));
  } catch {
    throw new Error(DAMAGED_ITEM_TEXT);
  }
}

async function deriveKey(pin: string, salt: Bytes, iterations: number): Promise<object> {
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

/**
 * The context, such as the service and the key of an item, is authenticated with the text. So an item
 * that was moved to another place cannot be opened there.
 */
const aesGcm = (iv: Bytes, context: readonly unknown[]) =>
  ({ name: 'AES-GCM', iv, additionalData: utf8(JSON.stringify(context)) }) as const;

/**
 * Encrypts a string under a PIN. Returns "pin1.ITERATIONS.SALT.IV.CIPHERTEXT", with the last three parts
 * in base64. Only the same PIN and context open it again.
 */
export async function sealWithPin(text: string, pin: string, context: string[]): Promise<string> {
  const salt = randomBytes(16);
  const iv = randomBytes(12);
  const key = await deriveKey(pin, salt, ITERATIONS);
  const algorithm = aesGcm(iv, ['pin1', ITERATIONS, ...context]);
  const sealed = await subtle.encrypt(algorithm, key, utf8(text));
  const parts = [salt, iv, new Uint8Array(sealed)].map((bytes) => base64.encode(bytes));
  return ['pin1', ITERATIONS, ...parts].join('.');
}

const sealedPattern =
  /^pin1\.([1-9]\d{0,6})\.([A-Za-z\d+/=]+)\.([A-Za-z\d+/=]+)\.([A-Za-z\d+/=]+)$/;

export const isSealedWithPin = (stored: string): boolean => sealedPattern.test(stored);

/** Returns null if the string was sealed with another PIN or context. */
export async function openWithPin(
  stored: string,
  pin: string,
  context: string[],
): Promise<string | null> {
  const [, iterationCount, salt, iv, sealed] = sealedPattern.exec(stored) ?? [];
  if (!iterationCount || !salt || !iv || !sealed) throw new Error(DAMAGED_ITEM_TEXT);
  // An item may have been sealed with another number of iterations than new ones.
  const iterations = Number(iterationCount);
  const key = await deriveKey(pin, decode(salt), iterations);
  const algorithm = aesGcm(decode(iv), ['pin1', iterations, ...context]);
  try {
    return new TextDecoder().decode(await subtle.decrypt(algorithm, key, decode(sealed)));
  } catch {
    return null;
  }
}

const importKey = (key: Bytes) =>
  subtle.importKey('raw', key, { name: 'AES-GCM' }, false, ['encrypt', 'decrypt']);

/** Encrypts a string under a 32-byte key in base64. Only the same key and context open it again. */
export async function sealWithKey(text: string, key: string, context: string[]) {
  const iv = randomBytes(12);
  const sealed = await subtle.encrypt(
    aesGcm(iv, context),
    await importKey(decode(key)),
    utf8(text),
  );
  return { encrypted: base64.encode(new Uint8Array(sealed)), iv: base64.encode(iv) };
}

/** Throws if the string was sealed with another key or context, or if the data has been changed. */
export async function openWithKey(
  { encrypted, iv }: { encrypted: string; iv: string },
  key: string,
  context: string[],
): Promise<string> {
  const algorithm = aesGcm(decode(iv), context);
  const text = await subtle.decrypt(algorithm, await importKey(decode(key)), decode(encrypted));
  return new TextDecoder().decode(text);
}
