import { expect, test } from 'vitest';
import type { AccountAsset } from '@/types/assets';
import type { Fee } from '../requestKind';
import { callRows } from './callRows';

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
  expect(rowsWith('0xde0b6b3a7640000')[2]).toMatchObject({ value: '1.0', unit: 'ETH', lines });
});

test('the amount of a token that the wallet holds is shown in whole tokens, but only on its network', () => {
  const [usdc, shop] = ['c0', '12'].map((byte) => `0x${byte.repeat(20)}`);
  const data = `0xa9059cbb${shop?.slice(2).padStart(64, '0')}${(100_000_000).toString(16).padStart(64, '0')}`;
  const request = { method: 'eth_sendTransaction', params: [{ to: usdc, data }] };
  const asset = { symbol: 'USDC', contract: usdc?.toUpperCase(), amount: '0', decimals: 6 };
  const amountWith = (fee?: Fee) =>
    callRows({ chainId: 'eip155:1', request }, fee, [asset as AccountAsset])[2]?.lines?.at(-1);
  expect(amountWith({})).toBe('amount: 100000000 = 100 USDC');
  expect(amountWith()).toBe('amount: 100000000');
});
