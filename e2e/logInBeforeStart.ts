import { createCipheriv, pbkdf2Sync, randomBytes } from 'node:crypto';
import type { Page } from '@playwright/test';
import { type Seed, seeds } from '../sandbox/seeds';
import type { WaKeyRecord } from '../src/types/accounts';
import { enterPin } from './steps';

// The wallet's names in the key stores of the phones.
const ANDROID_SERVICE = 'norvixsdk.secure_keys';
const IOS_SERVICE = 'norvix.swift';
/** The iterations of the key derivation. They are few, so that tests do not wait for each PIN. */
const ITERATIONS = 1000;

/** A passkey for tests of the web build, which would ask for the phrase at every start without one. */
export const passkey: WaKeyRecord = {
  fullKey: 'PUB_WA_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB',
  key: { key: ['public_key_wa', ''], user_presence: 0, rpid: '' },
  isEcc: true,
};

/** Encrypts a phrase under the PIN, as the wallet does on Android. */
function sealPhrase({ publicKey, phrase }: Seed, pin: string): string {
  const salt = randomBytes(16);
  const iv = randomBytes(12);
  const cipher = createCipheriv(
    'aes-256-gcm',
    pbkdf2Sync(pin, salt, ITERATIONS, 32, 'sha256'),
    iv,
  ).setAAD(Buffer.from(JSON.stringify(['pin1', ITERATIONS, ANDROID_SERVICE, publicKey])));
  const text = Buffer.concat([cipher.update(phrase, 'utf8'), cipher.final(), cipher.getAuthTag()]);
  const parts = [salt, iv, text].map((bytes) => bytes.toString('base64'));
  return `pin1.${ITERATIONS}.${parts.join('.')}`;
}

/** Returns the items of a phone's key store after a log-in: the phrase, and the list of keys. */
function storedKey(service: string, publicKey: string, text: string): Record<string, string> {
  const prefix = `previewVault:${service}:`;
  return {
    [`${prefix}item-${Buffer.from(publicKey).toString('base64url')}`]: text,
    [`${prefix}keys`]: JSON.stringify([publicKey]),
  };
}

/**
 * Stores a log-in, so that the next `page.goto` opens the wallet of a signed-in user. On Android the PIN
 * is 123456.
 */
export async function logInBeforeStart(
  page: Page,
  seed: Seed = seeds.alice,
  selectedWaKey?: WaKeyRecord,
): Promise<void> {
  const accounts = (actors: string[]) =>
    actors.map((actor) => ({
      actor,
      permission: 'active',
      keys: [seed.publicKey],
      selectedWaKey,
    }));
  const allAuths = accounts(seed.norvix);
  const account = { value: { currentAuth: allAuths[0], allAuths }, pictures: [] };
  const items = {
    'persist:root': JSON.stringify({ account }),
    authSequence: JSON.stringify(allAuths),
    authSequenceTestnet: JSON.stringify(accounts(seed.norvixTest)),
    ...storedKey(ANDROID_SERVICE, seed.publicKey, sealPhrase(seed, '123456')),
    ...storedKey(IOS_SERVICE, seed.publicKey, `open1.${seed.phrase}`),
  };
  await page.addInitScript((stored) => {
    // The script also runs in the frame of a web view, which may have no storage.
    if (self !== top || sessionStorage.getItem('logInBeforeStart')) return;
    sessionStorage.setItem('logInBeforeStart', 'yes');
    for (const [name, text] of Object.entries(stored)) localStorage.setItem(name, text);
  }, items);
}

/** Starts the app on Android for a user who is signed in, and enters the PIN. */
export async function unlock(page: Page, seed?: Seed): Promise<void> {
  await logInBeforeStart(page, seed);
  await page.goto('/');
  await enterPin(page);
}
