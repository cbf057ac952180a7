import { expect, test, vi } from 'vitest';
import { getTransactionsForAddresses, type HistoryQuery } from './indexer';
import type { TavroNetwork } from './network';
import { historyResponse, parseResponse, utxosResponse } from './responses';

test('an unreadable row is omitted, but a history of only unreadable rows is an error', () => {
  const read = (...transactions: unknown[]) => parseResponse(historyResponse, { transactions });
  const row = { txType: 'BaseTx', txHash: 'a' };
  expect(read(null, row).transactions).toEqual([row]);
  expect(read().transactions).toEqual([]);
  expect(() => read(null, { txHash: 7 })).toThrow('cannot be read');
  // An amount with this many decimals would fill the memory when it is displayed.
  const asset = { assetId: 'a', amount: '1', denomination: '999999999', symbol: 'A' };
  expect(() => read({ ...row, emittedUtxos: [{ asset }] })).toThrow('cannot be read');
});

test('what an indexer does not know can be null or missing', async () => {
  const known = { txType: 'ImportTx', txHash: 'a' };
  const evmOutputs = [{ toAddress: '0x', asset: { assetId: 'b', amount: '1', denomination: 9 } }];
  const transactions = [{ ...known, memo: null, emittedUtxos: null, evmOutputs }];
  const response = Response.json({ transactions, nextPageToken: null });
  const request = vi.spyOn(globalThis, 'fetch').mockResolvedValue(response);
  const network = { urls: { indexer: 'https://indexer' } } as TavroNetwork;
  const query = { addresses: ['c'], pageSize: 1 } as HistoryQuery;
  const history = await getTransactionsForAddresses(network, query, 2);
  request.mockRestore();
  expect(history).toMatchObject([{ ...known, evmOutputs: [{ toAddress: '0x' }] }]);
});

test('outputs are an error if none is a hex string, but hex that cannot be decoded is ignored', () => {
  const read = (...utxos: unknown[]) => parseResponse(utxosResponse, { utxos, used: [] });
  expect(() => read({}, 'not hex')).toThrow('cannot be read');
  expect(read('ffff').utxos).toEqual([]);
});

test('a million rows that are no rows do not freeze the app', () => {
  const transactions = Array(1_000_000).fill(null);
  const start = performance.now();
  expect(() => parseResponse(historyResponse, { transactions })).toThrow('cannot be read');
  expect(performance.now() - start).toBeLessThan(2000);
});
