import { afterEach, beforeEach, expect, test } from 'vitest';
import { appService } from '@/services/appService';
import { EVMService } from '@/services/networks/wallet/evmService';
import {
  type ExplorerTransaction,
  processEVMTokenTransfer,
  processEVMTransactions,
} from './explorerTransfers';

const { wallet } = appService;
beforeEach(() => {
  appService.wallet = new EVMService('optimism-sepolia');
});
afterEach(() => {
  appService.wallet = wallet;
});

const timestamp = '2026-03-01T12:00:00.000000Z';
const item = (hash: string, rest: Partial<ExplorerTransaction> = {}): ExplorerTransaction => ({
  ...{ hash, from: { hash: '0xa' }, to: { hash: '0xb' }, value: '1500000000000000000', timestamp },
  ...rest,
});

test("a page gives the payments in the network's own coin, contracts that were made too", () => {
  const items = [
    item('0x1'),
    item('0x2', { tx_types: ['contract_call', 'token_transfer'] }),
    item('0x3', { to: null, tx_types: ['contract_creation'] }),
  ];
  const rows = processEVMTransactions({ items });
  expect(rows.map(({ transactionId, to }) => [transactionId, to])).toEqual([
    ['0x1', '0xb'],
    ['0x3', undefined],
  ]);
  expect(rows[0]).toMatchObject({
    ...{ from: '0xa', amount: '1500000000000000000', precision: 18, symbol: 'OETH' },
    timestamp: Date.UTC(2026, 2, 1, 12),
  });
  expect([processEVMTransactions(), processEVMTransactions({ items: null })]).toEqual([[], []]);
});

test('a payment with a token has the decimals of the token', () => {
  const row = processEVMTokenTransfer({
    ...{ from: { hash: '0xa' }, to: { hash: '0xb' }, timestamp, tx_hash: '0x1' },
    total: { value: '2500000', decimals: '6' },
    token: { symbol: 'USDC', name: 'USD Coin', icon_url: null },
  });
  expect(row).toMatchObject({ amount: '2500000', precision: 6, symbol: 'USDC', name: 'USD Coin' });
});
