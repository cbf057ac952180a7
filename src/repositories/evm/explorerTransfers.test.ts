import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import { extractERC20Assets, extractERC20TokensWithMarketData } from './erc20Balances';
import { erc20Balances, tokenTransfersPage, transactionsPage } from './explorerResponses';
import { processEVMTokenTransfer, processEVMTransactions } from './explorerTransfers';

const network = EVM_CHAINS_CONFIGS['optimism-sepolia'];

beforeEach(() => void vi.spyOn(debug, 'error').mockImplementation(() => {}));
afterEach(() => vi.restoreAllMocks());

const payer = `0x${'aA'.repeat(20)}`;
const payee = `0x${'bB'.repeat(20)}`;

const common = {
  from: { hash: payer },
  to: { hash: payee },
  timestamp: '2026-03-01T12:00:00.000000Z',
};

test("a history lists only executed payments in the network's own coin", () => {
  const item = (hash: string, rest = {}) => ({
    ...common,
    hash,
    value: '1500000000000000000',
    status: 'ok',
    ...rest,
  });
  const items = [
    item('paid'),
    item('paid, with tokens in return', { transaction_types: ['coin_transfer', 'token_transfer'] }),
    item('token', { value: '0', transaction_types: ['contract_call', 'token_transfer'] }),
    item('token, from an older explorer', { value: '0', tx_types: ['token_transfer'] }),
    item('creation', { to: null, transaction_types: null }),
    item('reverted', { status: 'error' }),
    item('pending', { status: null, timestamp: null }),
    item('unreadable', { from: null }),
    item('to a text', { to: { hash: `Returned. New address: ${payer}` } }),
    null,
  ];
  const rows = processEVMTransactions(network, transactionsPage.parse({ items }));
  expect(rows.map(({ transactionId, to }) => [transactionId, to])).toEqual([
    ['paid', payee],
    ['paid, with tokens in return', payee],
    ['creation', undefined],
  ]);
  expect(rows[0]).toMatchObject({
    from: payer,
    amount: '1500000000000000000',
    precision: 18,
    symbol: 'OETH',
    timestamp: Date.UTC(2026, 2, 1, 12),
  });
  expect(transactionsPage.parse({ items: null })).toEqual([]);
});

test('a token transfer has the decimals of its token, and its id is read from old and new explorers', () => {
  const item = (rest: object) => ({
    ...common,
    total: { value: '2500000', decimals: '6' },
    token: { symbol: 'USDC', name: 'USD Coin', icon_url: null },
    ...rest,
  });
  const items = [
    item({ transaction_hash: '0x1' }),
    item({ total: null }),
    item({ tx_hash: '0x2' }),
  ];
  const row = { amount: '2500000', precision: 6, symbol: 'USDC', name: 'USD Coin' };
  expect(tokenTransfersPage.parse({ items }).map(processEVMTokenTransfer)).toMatchObject([
    { ...row, transactionId: '0x1' },
    { ...row, transactionId: '0x2' },
  ]);
});

test('a token balance without a name, decimals or a price is listed, but not one without a symbol', () => {
  const contract = `0x${'12'.repeat(20)}`;
  const record = (token: object) => ({
    value: '7',
    token: { address_hash: contract, type: 'ERC-20', symbol: 'ODD', decimals: '2', ...token },
  });
  const records = erc20Balances.parse([
    record({ name: null, decimals: null, exchange_rate: null, icon_url: null }),
    record({ symbol: null }),
    record({ type: 'ERC-721' }),
    record({ decimals: '1000000000' }),
    { token: null, value: '1' },
  ]);
  expect(extractERC20Assets(records)).toEqual([
    { symbol: 'ODD', contract, amount: '7', decimals: 0, tokenType: 'ERC-20' },
  ]);
  expect(extractERC20TokensWithMarketData(records)).toMatchObject([
    { account: contract, metadata: { name: 'ODD' }, price: { usd: 0 } },
  ]);
});

test('names and symbols of tokens are cleaned and shortened, in balances and in the history', () => {
  const token = {
    address_hash: `0x${'12'.repeat(20)}`,
    symbol: ` \u202eCD\n\nSU${'!'.repeat(999)}`,
    name: `USD\u2028Coin${'!'.repeat(999)}`,
  };
  const clean = {
    symbol: `\ufffdCD SU${'!'.repeat(18)}…`,
    name: `USD Coin${'!'.repeat(32)}…`,
  };
  expect(erc20Balances.parse([{ token: { ...token, type: 'ERC-20' }, value: '7' }])).toMatchObject([
    { token: clean },
  ]);
  const items = [{ ...common, total: { value: '7', decimals: null }, token }];
  expect(tokenTransfersPage.parse({ items })).toMatchObject([{ token: clean }]);
});

test('a list without any readable row is an error, but a list of invalid tokens is empty', () => {
  const token = { address_hash: `0x${'12'.repeat(20)}`, type: 'ERC-20', symbol: 'USDC' };
  const unreadable = [
    null,
    { token, value: '-7' },
    { token, value: '7'.repeat(79) },
    { token: { type: 'ERC-20' }, value: '7' },
  ];
  for (const row of unreadable) {
    expect(erc20Balances.safeParse([row, { token: { type: 'ERC-721' } }]).success).toBe(false);
    expect(transactionsPage.safeParse({ items: [row] }).success).toBe(false);
  }
  expect(erc20Balances.parse([{ token: null, value: '7' }])).toEqual([]);
  for (const invalid of [{ symbol: null }, { decimals: '999' }, { type: 'ERC-721' }]) {
    expect(erc20Balances.parse([{ token: { ...token, ...invalid }, value: '7' }])).toEqual([]);
  }
});

test('thousands of worthless tokens of strangers do not hide the wallet’s own', () => {
  const entry = (n: number, symbol: string) => ({
    token: { address_hash: `0x${n.toString().padStart(40, '0')}`, symbol, type: 'ERC-20' },
    value: '7',
  });
  const spam = Array.from({ length: 20_000 }, (_, n) => entry(n, 'SPAM'));
  const symbols = erc20Balances
    .parse([...spam, entry(1e6, 'USDC')])
    .map(({ token }) => token.symbol);
  expect(symbols).toHaveLength(20_001);
  expect(symbols).toContain('USDC');
});
