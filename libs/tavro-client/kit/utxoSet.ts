import { BN } from '../bn';
import { type AmountOutput, type Output, sumOf, type UTXO, utxoID } from './formats';
import { OutputType, type PChainUTXO } from './types';

export const UnixNow = (): number => Math.floor(Date.now() / 1000);

/** An unspent output that has an amount, unlike an NFT. */
export type Coin = UTXO<AmountOutput>;

/**
 * Returns the time until which an output can be staked but not spent, or 0 if there is none in the future.
 */
export const stakeableUntil = (output: Output, now: number): bigint =>
  output.kind === OutputType.STAKEABLE_LOCK && output.stakeableLocktime > now
    ? output.stakeableLocktime
    : 0n;

/**
 * The latest time in seconds that a `Date` can represent. A later lock could not be shown to the user who
 * agrees to it.
 */
const LATEST_DATE_S = 8_640_000_000_000n;

export const totalOf = (coins: readonly Coin[]): bigint => sumOf(coins.map(({ output }) => output));

/**
 * A stranger can send thousands of outputs that are worth less than a fee. A payment of the whole balance would
 * then be too large for the chains. Only an attacker causes more tiny outputs than this.
 */
const MAX_TINY_COINS = 100;

function withoutDust(coins: Coin[], fee: bigint): Coin[] {
  const worthwhile = coins.filter(({ output }) => output.amount >= fee);
  return coins.length - worthwhile.length > MAX_TINY_COINS ? worthwhile : coins;
}

/**
 * The seconds for which an output still counts as locked after its lock has ended. The device's clock can be ahead of the
 * chain, which refuses any transaction that spends a locked output. So a stranger could send outputs with short locks to
 * block the wallet's own.
 */
const UNLOCK_DELAY_S = 600;

/** The outputs of one asset that a wallet has on one chain. */
export class UTXOSet {
  private readonly coins: Coin[];

  /** `fee` is the chain's fee, by which the set recognises dust. */
  constructor(assetID = '', utxos: readonly UTXO[] = [], fee = 0n) {
    // An output with several owners can be found by the scans of several address lists.
    const unique = new Map(utxos.map((utxo) => [utxoID(utxo), utxo]));
    const coins = [...unique.values()].filter(
      (utxo): utxo is Coin =>
        utxo.output.kind !== OutputType.NFT && utxo.output.assetID === assetID,
    );
    this.coins = withoutDust(coins, fee);
  }

  /** Returns the outputs that only this wallet can spend, and whose lock time is over. */
  spendable(now = UnixNow()): Coin[] {
    return this.signable(now).filter(({ output }) => !stakeableUntil(output, now - UNLOCK_DELAY_S));
  }

  /**
   * Returns the spendable outputs, and those with a stakeable lock. The latter stay locked when they are
   * staked.
   */
  stakeable(now = UnixNow()): Coin[] {
    return this.signable(now).filter(({ output }) => stakeableUntil(output, now) <= LATEST_DATE_S);
  }

  /**
   * Returns the outputs with a single owner that can be spent or staked. If an output has several, each
   * of them could spend it: it is no payment, because the sender can take it back.
   */
  private signable(now: number): Coin[] {
    return this.coins.filter(
      ({ output: { addresses, threshold, locktime } }) =>
        addresses.length === 1 && threshold === 1 && locktime <= now - UNLOCK_DELAY_S,
    );
  }

  get balance(): { unlocked: BN; locked: BN } {
    const unlocked = totalOf(this.spendable());
    return { unlocked: new BN(unlocked), locked: new BN(totalOf(this.coins) - unlocked) };
  }

  getStakeableUTXOs(): PChainUTXO[] {
    return this.stakeable().map(({ output, ...place }) => ({
      id: utxoID(place),
      output: {
        typeID: output.kind,
        amount: new BN(output.amount),
        locktime: Number(output.locktime),
        threshold: output.threshold,
        ...(output.kind === OutputType.STAKEABLE_LOCK && {
          stakeableLocktime: Number(output.stakeableLocktime),
        }),
      },
    }));
  }
}
