import type { TavroHistoryTx, TavroUtxo } from '@libs/tavro-client/kit/history';
import { filterDuplicateGlacierTxs, sortGlacierTxs } from '@libs/tavro-client/kit/history';
import { expect, test } from 'vitest';
import { ONE_DAY } from '@/lib/time';
import type { NorvixAction } from '@/types/history';
import {
  filterOwnedAddresses,
  processDefaultTransaction,
  processExportImportTransaction,
  processNorvixTransactions,
  processStakingTransaction,
} from './normalisers';

const payment = (amount: string): NorvixAction => ({
  action_trace: {
    act: { data: { from: 'alice', to: 'bruno', amount, symbol: 'NVX', memo: 'Lunch' } },
    '@timestamp': '2026-03-01T12:00:00.500',
    trx_id: 'ab12',
  },
});

test.each([
  ['12.5000', '125', 1],
  ['0.0001', '1', 4],
  ['100', '100', 0],
  ['90071992547.40993001', '9007199254740993001', 8],
])('a payment of %s has the amount %s with %i decimals', (amount, units, precision) => {
  expect(processNorvixTransactions(payment(amount))).toEqual({
    from: 'alice',
    to: 'bruno',
    amount: units,
    precision,
    symbol: 'NVX',
    memo: 'Lunch',
    timestamp: Date.UTC(2026, 2, 1, 12, 0, 0, 500),
    transactionId: 'ab12',
  });
});

test('a row has the name and the image of the other account', () => {
  const bruno = { acc: 'bruno', name: 'Bruno Keller', avatar: 'data:,' };
  const row = processNorvixTransactions(payment('1'), bruno);
  expect(row).toMatchObject({ name: 'Bruno Keller', avatar: 'data:,' });
  expect(row).not.toHaveProperty('acc');
});

const own = ['P-tavro1me', 'X-tavro1me', 'X-tavro1mine'];
const tavro = { assetId: 'fxMAKpBQ', denomination: '9', symbol: 'TAVRO', name: 'Tavro' };
const utxo = (amount: string, owner: string, rest: TavroUtxo = {}): TavroUtxo => ({
  amount,
  addresses: [owner],
  asset: { ...tavro, amount },
  ...rest,
});
const tx = (txType: string, rest: Partial<TavroHistoryTx>): TavroHistoryTx => ({
  txType,
  txHash: 'h1',
  memo: '',
  timestamp: 1_770_000_000,
  ...rest,
});

test('a move between chains lists how much of each asset has arrived', () => {
  const toP = { consumedOnChainId: 'P' };
  const emittedUtxos = [
    utxo('1000000000', 'tavro1me', toP),
    utxo('500000000', 'tavro1me', toP),
    utxo('7', 'tavro1me', { consumedOnChainId: 'X' }),
    { amount: '3', assetId: 'unknown1', ...toP },
  ];
  const sent = processExportImportTransaction(
    tx('ExportTx', { emittedUtxos, destinationChain: 'P' }),
  );
  const balances = {
    fxMAKpBQ: { id: 'fxMAKpBQ', amount: expect.anything(), decimals: 9, symbol: 'TAVRO' },
    unknown1: { id: 'unknown1', amount: expect.anything(), decimals: 0, symbol: 'unkn' },
  };
  expect(sent).toEqual({
    type: 'ExportTx',
    memo: '',
    timestamp: 1_770_000_000,
    transactionId: 'h1',
    balances,
  });
  expect('balances' in sent && String(sent.balances.fxMAKpBQ?.amount)).toBe('1500000000');

  const evmOutputs = [{ toAddress: '0xme', asset: { ...tavro, amount: '42' } }];
  const imported = processExportImportTransaction(
    tx('ImportTx', { evmOutputs, destinationChain: 'C' }),
  );
  expect('balances' in imported && String(imported.balances.fxMAKpBQ?.amount)).toBe('42');
});

test.each([
  [
    'a rewarded delegation',
    'AddPermissionlessDelegatorTx',
    { rewardTx: {}, estimatedReward: '30' },
    { isRewarded: true, potentialReward: '30', isDelegatorReward: true },
    { receivedDelegatorReward: true, receivedValidatorReward: false },
  ],
  [
    'a validator',
    'AddValidatorTx',
    {},
    { isRewarded: false, potentialReward: '0', isDelegatorReward: false },
    { receivedDelegatorReward: false, receivedValidatorReward: true },
  ],
])('a row has the stake and the rewards of %s', (_name, type, rest, expected, received) => {
  const emittedUtxos = [
    utxo('25000000000', 'tavro1me', { staked: true }),
    utxo('20', 'tavro1me', { rewardType: 'DELEGATOR' }),
    utxo('5', 'tavro1other', { rewardType: 'Validator' }),
    utxo('2', 'tavro1mine', { rewardType: 'Validator' }),
  ];
  const times = { timestamp: undefined, blockTimestamp: 1, startTimestamp: 2, endTimestamp: 3 };
  const row = processStakingTransaction(tx(type, { emittedUtxos, ...times, ...rest }), own);
  expect(row).toMatchObject({
    timestamp: 1,
    blockchainSpecificData: {
      ...expected,
      ...received,
      stakeAmt: '25000000000',
      txStart: 2,
      validatorEnd: 3,
      delegatorRewardAmount: '20',
      validatorRewardAmount: '7',
    },
  });
});

test('a reward is expected until a day after the end of the stake', () => {
  const daysAgo = (days: number) => Math.floor((Date.now() - days * ONE_DAY) / 1000);
  const rewardAfter = (days: number, rest = {}) => {
    const fields = { estimatedReward: '30', endTimestamp: daysAgo(days), ...rest };
    const row = processStakingTransaction(tx('AddPermissionlessDelegatorTx', fields), own);
    return 'blockchainSpecificData' in row && row.blockchainSpecificData;
  };
  expect(rewardAfter(-1)).toMatchObject({ potentialReward: '30' });
  expect(rewardAfter(0.1)).toMatchObject({ potentialReward: '30' });
  expect(rewardAfter(2, { rewardTx: {} })).toMatchObject({ potentialReward: '30' });
  expect(rewardAfter(2)).toMatchObject({ potentialReward: '0' });
});

test.each([
  [
    'with change',
    ['tavro1me'],
    ['tavro1you', 'tavro1me'],
    { received: 1, sent: 1, isSender: true, sentToSelf: false },
  ],
  [
    'to oneself',
    ['tavro1me'],
    ['tavro1mine'],
    { received: 1, sent: 0, isSender: true, sentToSelf: true },
  ],
  [
    'from others',
    ['tavro1you'],
    ['tavro1me'],
    { received: 1, sent: 0, isSender: false, sentToSelf: false },
  ],
])('a payment %s has its outputs and its direction', (_name, from, to, expected) => {
  const outputs = (owners: string[]) => owners.map((owner) => utxo('1', owner));
  const row = processDefaultTransaction(
    tx('BaseTx', { consumedUtxos: outputs(from), emittedUtxos: outputs(to) }),
    own,
  );
  if (!('blockchainSpecificData' in row && 'isSender' in row.blockchainSpecificData)) {
    throw new Error('This is not a payment');
  }
  const { receivedUTXOs, sentUTXOs, isSender, sentToSelf } = row.blockchainSpecificData;
  const counts = { received: receivedUTXOs.length, sent: sentUTXOs.length };
  expect({ ...counts, isSender, sentToSelf }).toEqual(expected);
});

test('thousands of outputs of a stranger do not freeze the app', () => {
  const own = Array.from({ length: 1000 }, (_, n) => `X-tavro1me${n}`);
  const emittedUtxos = Array.from({ length: 20_000 }, () => utxo('1', 'tavro1you'));
  const start = performance.now();
  processDefaultTransaction(tx('BaseTx', { emittedUtxos }), own);
  expect(performance.now() - start).toBeLessThan(500);
});

test('addresses belong to the same owner if they differ only in the prefix of their chain', () => {
  expect(filterOwnedAddresses(['P-tavro1me'], ['X-tavro1me', 'tavro1me', 'X-tavro1you'])).toEqual([
    'tavro1me',
    'tavro1me',
  ]);
});

test('the transactions are sorted by time, the newest first, and have no duplicates', () => {
  const payTx = (txHash: string, timestamp: number) => tx('BaseTx', { txHash, timestamp });
  const txs = [payTx('a', 1), payTx('b', 3), payTx('a', 1), payTx('c', 2)];
  const hashes = sortGlacierTxs(filterDuplicateGlacierTxs(txs)).map(({ txHash }) => txHash);
  expect(hashes.join()).toBe('b,c,a');
});
