import { expect, test } from 'vitest';
import { historyResponse, parseResponse, utxosResponse } from './responses';

test('an unreadable row is omitted, and only unreadable rows are no empty history', () => {
  const read = (...transactions: unknown[]) => parseResponse(historyResponse, { transactions });
  const row = { txType: 'BaseTx', txHash: 'a' };
  expect(read(null, row).transactions).toEqual([row]);
  expect(read().transactions).toEqual([]);
  expect(() => read(null, { txHash: 7 })).toThrow('cannot be read');
});

test('rows that are no bytes are no empty wallet, but an output of an unknown kind is no fault', () => {
  const read = (...utxos: unknown[]) => parseResponse(utxosResponse, { utxos, used: [] });
  expect(() => read({}, 'no hex')).toThrow('cannot be read');
  expect(read('ffff').utxos).toEqual([]);
});
