import { expect, test } from 'vitest';
import { InsufficientFundsError } from './errors';
import { type Output, transferOutput, type UTXO, utxoID } from './formats';
import { chooseCoins, chooseStake } from './spending';
import { OutputType } from './types';
import { UTXOSet } from './utxoSet';

const NOW = 1000;
let index = 0;
const utxo = (amount: bigint, terms: Partial<Output> = {}): UTXO => ({
  txID: 'aa',
  index: index++,
  output: { ...transferOutput('coin', amount, 'old'), ...terms } as Output,
});
const lock = (until: bigint) => ({ kind: OutputType.STAKEABLE_LOCK, stakeableLocktime: until });

const free = utxo(5n);
const set = new UTXOSet('coin', [
  free,
  free,
  utxo(20n, { locktime: 1000n }),
  utxo(10n, lock(1000n)),
  utxo(40n, lock(1001n)),
  utxo(100n, { locktime: 1001n }),
  utxo(200n, { threshold: 2 }),
  utxo(400n, { assetID: 'other' }),
]);

test.each([
  [1n, [20n], [19n]],
  [20n, [20n], []],
  [21n, [20n, 10n], [9n]],
  [35n, [20n, 10n, 5n], []],
])('an amount of %s is covered with the largest unlocked coins', (amount, spent, rest) => {
  const { coins, change } = chooseCoins(set.spendable(NOW), amount, 'new');
  expect(coins.map(({ output }) => output.amount)).toEqual(spent);
  expect(change).toEqual(rest.map((value) => transferOutput('coin', value, 'new')));
});

test('locked outputs, those that need two signatures, other assets and duplicates are not spent', () => {
  expect(() => chooseCoins(set.spendable(NOW), 36n, 'new')).toThrow(InsufficientFundsError);
  expect(() => chooseStake(set.stakeable(NOW), 76n, 'new', NOW)).toThrow(InsufficientFundsError);
});

test('a stake uses the coins with a stakeable lock first, and they keep the lock', () => {
  const hex = (byte: string, length: number) => byte.repeat(length);
  const [assetID, old, own] = [hex('22', 32), hex('01', 20), hex('02', 20)];
  const stakeable = set
    .stakeable(NOW)
    .map((coin) => ({ ...coin, output: { ...coin.output, assetID, addresses: [old] } }));
  const locked = (amount: bigint) => ({ ...transferOutput(assetID, amount, old), ...lock(1001n) });
  expect(chooseStake(stakeable, 30n, own, NOW)).toMatchObject({
    staked: [locked(30n)],
    change: [locked(10n)],
  });
  // The locked coins come first even if an earlier signed transaction spends the free ones.
  const signed = new Set(stakeable.filter((coin) => coin.output.amount < 40n).map(utxoID));
  expect(chooseStake(stakeable, 30n, own, NOW, signed)).toMatchObject({
    staked: [locked(30n)],
    change: [locked(10n)],
  });
  expect(chooseStake(stakeable, 62n, own, NOW)).toMatchObject({
    staked: [transferOutput(assetID, 22n, own), locked(40n)],
    change: [transferOutput(assetID, 8n, own)],
  });
});
