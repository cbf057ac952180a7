/*
 * Runs a table of codes through `readCode` on three networks and compares a short summary of each
 * meaning with the expected one.
 */
import { expect, test } from 'vitest';
import type { ChainName } from '@/types/chains';
import { readCode } from './readCode';

/**
 * `0x` and 40 hex digits in mixed case, the length of an Ethereum address.
 */
const ADDRESS = `0x${'aB'.repeat(20)}`;

/**
 * Reduces a refusal to one word: "following" if several networks are listed, or the name if there
 * is one, such as "NVX".
 */
function summary(code: string, network: ChainName): string {
  const meaning = readCode(code, network);
  if (meaning.kind === 'recipient') {
    return `${meaning.asset.symbol} of ${meaning.asset.chain} to ${meaning.chain}`;
  }
  if (meaning.kind !== 'refused') return meaning.kind;
  // "This action is only supported on the following networks: ..." becomes "following".
  return /(?<=on the )\w+|Invalid/.exec(meaning.reason)?.[0] ?? meaning.reason;
}

// The three results in a row are for Norvix, Tavro and Optimism, in this order.
test.each([
  ['https://shop.example', 'webLink', 'webLink', 'webLink'],
  ['ftp://shop.example', 'Invalid', 'Invalid', 'Invalid'],
  ['Al.ice', 'NVX of Norvix to Norvix', 'NVX', 'NVX'],
  ['thirteenchars', 'Invalid', 'Invalid', 'Invalid'],
  ['wc:1@2', 'following', 'pairing', 'pairing'],
  [ADDRESS, 'following', 'TAVRO of C to C', 'ETH of optimism to Optimism'],
  ['X-tavro1abc', 'Tavro', 'TAVRO of X to X', 'Tavro'],
  ['norvix:AgAB', 'signingLink', 'NVX', 'NVX'],
  ['norvix-dev:AgAB', 'signingLink', 'Invalid', 'Invalid'],
])('%s has the expected meaning on Norvix, Tavro and Optimism', (code, ...expected) => {
  const networks = ['norvix', 'tavro', 'optimism'] as const;
  expect(networks.map((network) => summary(code, network))).toEqual(expected);
});
