/*
 * Passes handwritten proposals through `namespacesFor`, and the messages of its refusals through
 * `transformErrorMessage`, to check what a site is granted and what the user reads otherwise.
 */
import { expect, test } from 'vitest';
import type { WcProposalEvent } from '@/types/signingRequests';
import { namespacesFor, transformErrorMessage } from './proposals';

// Current client libraries declare everything that a site requires as optional. Only older ones send
// requirements, so these tests write the proposals themselves.

const wallet = { chainId: '1740', networkName: 'Tavro L2 Testnet', address: '0xA1' };
const requiring = (change?: object) =>
  ({
    proposer: { metadata: { name: 'Shop' } },
    requiredNamespaces: change
      ? { eip155: { chains: ['eip155:1740'], methods: ['personal_sign'], events: [], ...change } }
      : {},
  }) as WcProposalEvent['params'];

test('a site that requests nothing gets the account on every chain, first on Ethereum', async () => {
  const { eip155 } = await namespacesFor(requiring(), wallet);
  const ids = [1, 381931, 381932, 1750, 1740, 11155111, 10, 11155420];
  const accounts = ids.map((id) => `eip155:${id}:0xA1`);
  expect(eip155?.accounts).toEqual(expect.arrayContaining(accounts));
  expect(eip155?.accounts[0]).toBe(accounts[0]);
});

// `eth_sign` is supported and "Enter your phrase" is not a single word, so only a and b are named.
// Chain 9 has no known name and keeps its reference. In the last row the wallet supports chain 1,
// but is itself on 1740.
test.each([
  [
    { methods: ['a', 'eth_sign', 'Enter your phrase', 'b'] },
    /^Required methods unimplemented: a,b$/,
  ],
  [
    { chains: ['eip155:137', 'eip155:9'] },
    /Required Networks: Polygon, eip155:9\s+Supp.*: Ethereum/,
  ],
  [{ events: ['message'] }, /^Events compatibility issue/],
  [{ chains: ['eip155:1'] }, /^Tavro L2 Testnet chain is not supported by Shop$/],
])('a site that requires %j is refused with a reason', async (change, reason) => {
  // If nothing is refused, this holds an object without `startsWith`, and the test fails.
  const refusal = namespacesFor(requiring(change), wallet).catch(({ message }) => message);
  expect(transformErrorMessage(await refusal)).toMatch(reason);
});
