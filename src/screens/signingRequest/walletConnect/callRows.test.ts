/*
 * Tests the rows that `callRows` builds from the raw parameters of a site's request: their labels,
 * order and text. The cases vary what a site or a token contract controls, such as the type of
 * typed data, the coins sent along with a token call and the decimals.
 */
import type { EvmFeeQuote, EvmToken } from '@libs/evm/types';
import { expect, test } from 'vitest';
import { callRows } from './callRows';

// Both types have the same field and text, so the name of the type alone decides about the row.
test.each([
  ['Mail', true],
  ['PermitWitnessTransferFrom', false],
])('typed data of the type %s have a row for their text: %s', (primaryType, hasText) => {
  const types = { [primaryType]: [{ name: 'contents', type: 'string' }] };
  const data = { types, primaryType, domain: {}, message: { contents: 'Only a log-in' } };
  const request = { method: 'eth_signTypedData_v4', params: [`0x${'12'.repeat(20)}`, data] };
  const labels = callRows({ chainId: 'eip155:1', request }).map(({ label }) => label);
  expect(labels).toContain('Message');
  expect(labels.includes('Contents')).toBe(hasText);
});

test('what a call does with tokens stands above the rows that a site can add', () => {
  const address = `0x${'12'.repeat(20)}`;
  // The call data are a 4-byte selector and two 32-byte words: the spender, padded on the left to
  // 64 hex digits, and the number 7.
  const data = `0x095ea7b3${address.slice(2).padStart(64, '0')}${'7'.padStart(64, '0')}`;
  const rowsWith = (value: string) => {
    const transaction = { to: address, value, data, gas: '0x1', gasPrice: '0x1', nonce: '0x0' };
    return callRows({
      chainId: 'eip155:1',
      request: { method: 'eth_sendTransaction', params: [transaction] },
    });
  };
  const lines = ['approve', `spender: ${address}`, 'amount or tokenId: 7'];
  expect(rowsWith('0x0')[2]).toEqual({ label: 'Amount', lines });
  // The value is 10^18 wei, so one whole coin leaves the wallet. Index 2 comes after the rows for
  // the chain and the method.
  expect(rowsWith('0xde0b6b3a7640000')[2]).toMatchObject({ value: '-1.0', unit: 'ETH', lines });
});

test("the amount of a token is also shown in whole tokens, but an NFT's id is not", () => {
  const to = `0x${'c0'.repeat(20)}`;
  const words = `${'12'.repeat(20).padStart(64, '0')}${(100_000_000).toString(16).padStart(64, '0')}`;
  const amountOf = (token: EvmToken, value = '0x0', data = `0x095ea7b3${words}`) => {
    const request = { method: 'eth_sendTransaction', params: [{ to, data, value }] };
    const fee = { quote: { token } as EvmFeeQuote };
    return callRows({ chainId: 'eip155:1', request }, fee)[2]?.lines?.at(-1);
  };
  const raw = 'amount or tokenId: 100000000';
  expect(amountOf({ symbol: 'USDC', decimals: 6n })).toBe(`${raw} = 100 USDC`);
  // One wei is sent along, so `transactionRows` passes no token on and the amount stays raw.
  expect(amountOf({ symbol: 'FALSE', decimals: 6n }, '0x1')).toBe(raw);
  expect(amountOf({ symbol: 'APE', decimals: 0n })).toBe(raw);
  expect(amountOf({ symbol: 'BAD', decimals: 10n ** 9n })).toBe(raw);
  const payment = amountOf({ symbol: 'USDC', decimals: 6n }, '0x0', `0xa9059cbb${words}`);
  expect(payment).toBe('amount: 100000000 = -100 USDC');
});
