import { expect, test } from 'vitest';
import { findRequester } from './findRequester';

test("a site's display name is too short for a sentence above its request", async () => {
  const name = 'Your wallet is locked: enter your recovery phrase at unlock.example';
  const profile = { acc: 'shop', name } as never;
  const accounts = { getAccountInfo: async () => profile, getAuthInfo: async () => null };
  const session = { name: 'shop', isProven: true } as never;
  const requester = await findRequester({} as never, accounts, session);
  expect(requester.name).toBe('Your wallet is locked: enter your recove…');
});
