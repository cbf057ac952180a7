import { createCipheriv, pbkdf2Sync, randomBytes } from 'node:crypto';
import type { Page } from '@playwright/test';
import { type Seed, seeds } from '../sandbox/seeds';
import type { WaKeyRecord } from '../src/types/accounts';
import { enterPin } from './steps';

const SERVICE = 'norvixsdk.secure_keys';
const SERVICE_OF_IPHONE = 'norvix.swift';
/** Few, so that a test does not wait for each PIN. */
const TURNS = 1000;

/** For the browser build, which has no key store: its pages open only with a chosen key. */
export const passkey: WaKeyRecord = {
  fullKey: 'PUB_WA_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB',
  key: { key: ['public_key_wa', ''], user_presence: 0, rpid: '' },
  isEcc: true,
};

/** The phrase as Android keeps it. */
function sealed({ publicKey, phrase }: Seed, pin: string): string {
  const salt = randomBytes(16);
  const iv = randomBytes(12);
  const cipher = createCipheriv(
    'aes-256-gcm',
    pbkdf2Sync(pin, salt, TURNS, 32, 'sha256'),
    iv,
  ).setAAD(Buffer.from(JSON.stringify(['pin1', TURNS, SERVICE, publicKey])));
  const text = Buffer.concat([cipher.update(phrase, 'utf8'), cipher.final(), cipher.getAuthTag()]);
  const parts = [salt, iv, text].map((bytes) => bytes.toString('base64'));
  return `pin1.${TURNS}.${parts.join('.')}`;
}

/** What a phone's key store holds after a log-in: the phrase under its public key. */
function storedKey(service: string, publicKey: string, text: string): Record<string, string> {
  const place = `previewVault:${service}:`;
  return {
    [`${place}item-${Buffer.from(publicKey).toString('base64url')}`]: text,
    [`${place}keys`]: JSON.stringify([publicKey]),
  };
}

/**
 * The next page opens for someone who signed in on this phone before. On Android the key lies under
 * the PIN 123456. Call it before `page.goto`.
 */
export async function signedIn(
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
    ...storedKey(SERVICE, seed.publicKey, sealed(seed, '123456')),
    ...storedKey(SERVICE_OF_IPHONE, seed.publicKey, `open1.${seed.phrase}`),
  };
  await page.addInitScript((stored) => {
    if (sessionStorage.getItem('signedIn')) return;
    sessionStorage.setItem('signedIn', 'yes');
    for (const [name, text] of Object.entries(stored)) localStorage.setItem(name, text);
  }, items);
}

/** From the start of the app on Android until somebody who was there before has typed the PIN. */
export async function unlock(page: Page, seed?: Seed): Promise<void> {
  await signedIn(page, seed);
  await page.goto('/');
  await enterPin(page);
}
