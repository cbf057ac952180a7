import { InsufficientFundsError } from './errors';
import {
  type AmountOutput,
  type Input,
  type Output,
  sortInputs,
  sortOutputs,
  transferOutput,
} from './formats';
import { OutputType } from './types';
import { type Coin, stakeableUntil, totalOf } from './utxoSet';

const descending = (a: bigint, b: bigint) => Number(a < b) - Number(a > b);
const largestFirst = (a: Coin, b: Coin) => descending(a.output.amount, b.output.amount);

const includes = (coins: readonly Coin[], { txID, index }: Coin): boolean =>
  coins.some((coin) => coin.txID === txID && coin.index === index);

/** Returns the coins of both lists. If a coin is in both, the one of the first list is returned. */
export const union = (coins: readonly Coin[], others: readonly Coin[]): Coin[] => [
  ...coins,
  ...others.filter((coin) => !includes(coins, coin)),
];

/**
 * Returns coins of which each earlier transaction spends at least one. A new transaction that spends all of
 * them excludes the earlier ones, because an output can be spent only once.
 *
 * Coins that the node lists are preferred. If it lists none of a transaction's coins, it lags, or that
 * transaction has been executed. In the second case the chain refuses the new one, as it should.
 */
export function findSharedCoins(
  earlier: readonly { coins: readonly Coin[] }[] = [],
  listed: readonly Coin[] = [],
): Coin[] {
  const shared: Coin[] = [];
  for (const { coins } of earlier) {
    if (coins.some((coin) => includes(shared, coin))) continue;
    const coin = coins.find((candidate) => includes(listed, candidate)) ?? coins[0];
    if (coin) shared.push(coin);
  }
  return shared;
}

/** Returns the first coins that together reach the amount. */
function takeUntil(amount: bigint, coins: readonly Coin[]): Coin[] {
  const taken: Coin[] = [];
  let missing = amount;
  for (const coin of coins) {
    if (missing <= 0n) break;
    taken.push(coin);
    missing -= coin.output.amount;
  }
  if (missing > 0n) throw new InsufficientFundsError();
  return taken;
}

/** Chooses coins that cover the amount, among them all `shared` ones, and returns the rest as change. */
export function chooseCoins(
  spendable: readonly Coin[],
  amount: bigint,
  changeAddress: string,
  shared: readonly Coin[] = [],
) {
  const others = spendable.filter((coin) => !includes(shared, coin)).sort(largestFirst);
  const coins = [...shared, ...takeUntil(amount - totalOf(shared), others)];
  const rest = totalOf(coins) - amount;
  const assetID = coins[0]?.output.assetID;
  const change = rest > 0n && assetID ? [transferOutput(assetID, rest, changeAddress)] : [];
  return { coins, change };
}

/**
 * An import contains at most this many outputs. A stranger can export thousands to this wallet for a single
 * fee, and the chains refuse transactions that are too large.
 */
const MAX_IMPORTED_OUTPUTS = 50;

/** Chooses the outputs of the awaited transaction, and the largest others. */
export function chooseImported(waiting: readonly Coin[], awaitedTxID?: string): Coin[] {
  const isAwaited = ({ txID }: Coin) => Number(txID === awaitedTxID);
  return [...waiting]
    .sort((a, b) => isAwaited(b) - isAwaited(a) || largestFirst(a, b))
    .slice(0, MAX_IMPORTED_OUTPUTS);
}

/**
 * Covers a stake. Locked coins come first, because they can be used for nothing else. They keep their lock
 * and their only owner. `shared` coins that are not needed for the stake are spent too, and returned whole.
 *
 * A locked coin may be passed only if the user has seen its lock. A node could report a free coin as locked:
 * a transaction does not contain the locks of its inputs, so the chain would accept the stake and lock the
 * coin.
 */
export function chooseStake(
  stakeable: readonly Coin[],
  amount: bigint,
  ownAddress: string,
  now: number,
  shared: readonly Coin[] = [],
) {
  const lockOf = ({ output }: Coin) => stakeableUntil(output, now);
  const order = (a: Coin, b: Coin) => descending(lockOf(a), lockOf(b)) || largestFirst(a, b);
  const coins = takeUntil(amount, [...stakeable].sort(order));
  const locked = coins.filter(lockOf).map((coin) => lockedOutput(coin.output, lockOf(coin)));
  const unlocked = coins.filter((coin) => !lockOf(coin));
  const assetID = unlocked[0]?.output.assetID;
  const merged = assetID ? [transferOutput(assetID, totalOf(unlocked), ownAddress)] : [];

  const staked: Output[] = [];
  const change: Output[] = [];
  let missing = amount;
  for (const output of [...locked, ...merged]) {
    const rest = output.amount - missing;
    staked.push(rest > 0n ? { ...output, amount: missing } : output);
    if (rest > 0n) change.push({ ...output, amount: rest });
    missing -= output.amount;
  }
  const returned = shared.filter((coin) => !includes(coins, coin));
  for (const { output } of returned) {
    const lock = stakeableUntil(output, now);
    const { assetID, amount } = output;
    change.push(lock ? lockedOutput(output, lock) : transferOutput(assetID, amount, ownAddress));
  }
  return {
    coins: [...coins, ...returned],
    staked: sortOutputs(staked),
    change: sortOutputs(change),
  };
}

function lockedOutput({ assetID, amount, addresses }: AmountOutput, until: bigint): AmountOutput {
  const [owner, ...others] = addresses;
  if (!owner || others.length > 0) {
    throw new Error('A locked coin with several owners cannot be staked');
  }
  const plain = transferOutput(assetID, amount, owner);
  return { ...plain, kind: OutputType.STAKEABLE_LOCK, stakeableLocktime: until };
}

/** Returns the inputs that spend the coins, and the address that signs for each. */
export function toInputs(coins: readonly Coin[], own: ReadonlySet<string>) {
  const signerOf = new Map<Input, string>();
  for (const { txID, index, output } of coins) {
    const { assetID, amount, addresses } = output;
    const signer = addresses.find((address) => own.has(address));
    if (!signer) throw new Error('The node has listed an output of another wallet');
    signerOf.set(
      { txID, index, assetID, amount, signerIndexes: [addresses.indexOf(signer)] },
      signer,
    );
  }
  const inputs = sortInputs([...signerOf.keys()]);
  return { inputs, signers: inputs.flatMap((input) => signerOf.get(input) ?? []) };
}
