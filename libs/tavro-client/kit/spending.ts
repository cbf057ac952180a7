import { InsufficientFundsError } from './errors';
import {
  type AmountOutput,
  type Input,
  type Output,
  sortInputs,
  sortOutputs,
  transferOutput,
  utxoID,
} from './formats';
import { OutputType } from './types';
import { type Coin, stakeableUntil, totalOf } from './utxoSet';

const descending = (a: bigint, b: bigint) => Number(a < b) - Number(a > b);

/** Ids of outputs, as `utxoID` returns them. */
type OutputIDs = ReadonlySet<string>;

/**
 * Puts the inputs of earlier signed transactions first, and then the largest coins. A node may have dropped
 * such a transaction, and it could be broadcast again later. Because the new transaction also spends some of
 * its inputs, only one of the two can be executed.
 */
function signedThenLargest(signedOutputs: OutputIDs = new Set()) {
  const isSigned = (coin: Coin) => Number(signedOutputs.has(utxoID(coin)));
  return (a: Coin, b: Coin) =>
    isSigned(b) - isSigned(a) || descending(a.output.amount, b.output.amount);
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

/** Chooses coins that cover the amount, and returns the rest as change. */
export function chooseCoins(
  spendable: readonly Coin[],
  amount: bigint,
  changeAddress: string,
  signedOutputs?: OutputIDs,
) {
  const coins = takeUntil(amount, [...spendable].sort(signedThenLargest(signedOutputs)));
  const rest = totalOf(coins) - amount;
  const assetID = coins[0]?.output.assetID;
  const change = rest > 0n && assetID ? [transferOutput(assetID, rest, changeAddress)] : [];
  return { coins, change };
}

/**
 * Covers a stake. Locked coins come first, because they can be used for nothing else. They keep their lock
 * and their only owner.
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
  signedOutputs?: OutputIDs,
) {
  const lockOf = ({ output }: Coin) => stakeableUntil(output, now);
  const orderOfSameLock = signedThenLargest(signedOutputs);
  const order = (a: Coin, b: Coin) => descending(lockOf(a), lockOf(b)) || orderOfSameLock(a, b);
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
  return { coins, staked: sortOutputs(staked), change };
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
