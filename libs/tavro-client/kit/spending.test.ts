import { expect, test } from 'vitest';
import { InsufficientFundsError } from './errors';
import { type Output, transferOutput, type UTXO } from './formats';
import { chooseCoins, chooseImported, chooseStake, findSharedCoins } from './spending';
import { OutputType } from './types';
import { type Coin, UTXOSet } from './utxoSet';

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
  utxo(20n, { locktime: 400n }),
  utxo(10n, lock(400n)),
  utxo(40n, lock(1001n)),
  utxo(100n, { locktime: 401n }),
  utxo(200n, { threshold: 2, addresses: ['old', 'other'] }),
  // The other owner can take these back at any time.
  utxo(300n, { addresses: ['old', 'other'] }),
  utxo(300n, { addresses: ['old', 'other'], ...lock(1001n) }),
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

test('locked outputs, those with several owners, other assets and duplicates are not spent', () => {
  expect(() => chooseCoins(set.spendable(NOW), 36n, 'new')).toThrow(InsufficientFundsError);
  expect(() => chooseStake(set.stakeable(NOW), 76n, 'new', NOW)).toThrow(InsufficientFundsError);
  expect(new UTXOSet('coin', [utxo(1n, lock(401n))]).spendable(NOW)).toEqual([]);
});

test('a few tiny coins count, but not the hundreds with which a stranger would make MAX fail', () => {
  const balanceWith = (dust: number) => {
    const coins = [...Array(dust).fill(1n), 10n].map((amount) => utxo(amount));
    return new UTXOSet('coin', coins, 10n).balance.unlocked.value;
  };
  expect([balanceWith(100), balanceWith(101)]).toEqual([110n, 10n]);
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
  expect(chooseStake(stakeable, 62n, own, NOW)).toMatchObject({
    staked: [transferOutput(assetID, 22n, own), locked(40n)],
    change: [transferOutput(assetID, 8n, own)],
  });
});

test('an import contains the awaited outputs and the largest others, but no thousands of tiny ones', () => {
  const waiting = [...Array(800).fill(1n), 7n, 9n].map((amount) => utxo(amount) as Coin);
  const awaited = { ...(utxo(1n) as Coin), txID: 'bb' };
  const chosen = chooseImported([...waiting, awaited], 'bb');
  expect(chosen).toHaveLength(50);
  expect(chosen.slice(0, 3).map(({ output }) => output.amount)).toEqual([1n, 9n, 7n]);
  expect(chosen[0]).toBe(awaited);
});

test('a transaction that repeats earlier ones spends an output of each, and returns what it does not need', () => {
  const hex = (byte: string, length: number) => byte.repeat(length);
  const [assetID, owner, own] = [hex('22', 32), hex('01', 20), hex('02', 20)];
  const coin = (amount: bigint, terms = {}) =>
    ({ ...utxo(amount, { assetID, addresses: [owner], ...terms }) }) as Coin;
  const [first, second, third, unlisted] = [coin(10n), coin(20n), coin(30n), coin(40n)];
  const lockedCoin = coin(50n, lock(1001n));
  const listed = [first, second, third];

  const earlier = [{ coins: [unlisted, first] }, { coins: [first, second] }, { coins: [unlisted] }];
  const shared = findSharedCoins(earlier, listed);
  expect(shared).toEqual([first, unlisted]);
  expect(chooseCoins(listed, 60n, own, shared)).toMatchObject({
    coins: [first, unlisted, third],
    change: [transferOutput(assetID, 20n, own)],
  });
  expect(chooseCoins(listed, 1n, own, shared).coins).toEqual(shared);

  // The user has selected the third coin. The others are not staked, and a locked one keeps its lock.
  const stake = chooseStake([third], 30n, own, NOW, [first, lockedCoin]);
  expect(stake.coins).toEqual([third, first, lockedCoin]);
  expect(stake.staked).toEqual([transferOutput(assetID, 30n, own)]);
  expect(stake.change).toEqual([transferOutput(assetID, 10n, own), lockedCoin.output]);
});
