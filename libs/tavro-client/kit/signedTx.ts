import type { ChainAPI } from './chainApis';
import { TxFailedError } from './errors';
import { utxoID } from './formats';
import { txIDOf } from './signing';
import type { Coin } from './utxoSet';

// The pauses between two requests for a status. A chain accepts or refuses a transaction within seconds, and
// a lagging node catches up as fast.
const FIRST_PAUSE_MS = 100;
const MAX_PAUSE_MS = 2000;

/** This is an object, so that tests can change the time. */
export const verdictTimeout = { ms: 30_000 };

/** Reads repeatedly until the value is settled or the time is over, and returns the last value. */
export async function readUntil<Reading>(
  read: () => Promise<Reading>,
  isSettled: (reading: Reading) => boolean,
  maxMs = verdictTimeout.ms,
): Promise<Reading> {
  const deadline = Date.now() + Math.min(maxMs, verdictTimeout.ms);
  for (let pause = FIRST_PAUSE_MS; ; pause = Math.min(pause * 2, MAX_PAUSE_MS)) {
    const reading = await read();
    if (isSettled(reading) || Date.now() >= deadline) return reading;
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
}

/** Whether a chain has accepted a transaction. */
export type Verdict =
  | { is: 'accepted' }
  /** The chain has decided against the transaction. */
  | { is: 'rejected'; status: string; reason: string }
  /**
   * The chain may still accept the transaction, even if this node does not know it or has dropped it: other
   * nodes can have received it.
   */
  | { is: 'undecided'; isProcessing?: boolean; cause?: unknown };

/** Follows a transaction on its chain. */
export class TxWatcher {
  constructor(
    readonly chain: ChainAPI,
    readonly txID: string,
  ) {}

  async getVerdict(): Promise<Verdict> {
    const { status, reason = status } = await this.chain.getTxStatus(this.txID);
    if (status === 'Accepted' || status === 'Committed') return { is: 'accepted' };
    const isRejected = status === 'Rejected' || status === 'Aborted';
    if (isRejected) return { is: 'rejected', reason, status };
    return { is: 'undecided', isProcessing: status === 'Processing' };
  }

  /** The outcome stays undecided if the chain takes too long or does not respond. */
  waitForVerdict(maxMs?: number): Promise<Verdict> {
    const read = () => this.getVerdict().catch((cause): Verdict => ({ is: 'undecided', cause }));
    return readUntil(read, ({ is }) => is !== 'undecided', maxMs);
  }
}

/**
 * After an error the wallet looks for the transaction during this time. A provider can deliver a request
 * twice and report only the refusal of the second copy, while the first one is still being executed.
 */
const SEARCH_AFTER_ERROR_MS = 5000;

/** A signed transaction. It does not leave the device until `submit` is called. */
export class SignedTx extends TxWatcher {
  private hasBeenAccepted = false;

  constructor(
    chain: ChainAPI,
    readonly bytes: Uint8Array,
    /** The outputs that the transaction spends. */
    readonly coins: readonly Coin[],
  ) {
    super(chain, txIDOf(bytes));
  }

  /** Whether a node has reported that the chain has accepted the transaction. */
  get isAccepted(): boolean {
    return this.hasBeenAccepted;
  }

  /**
   * Broadcasts the transaction. Resolves when the chain has accepted it.
   *
   * @throws RefusedError if the node or the chain has refused it. After any other error the outcome is unknown.
   */
  async submit(): Promise<void> {
    const error = await this.chain.submitTx(this.bytes).then(
      () => undefined,
      (cause: unknown) => cause,
    );
    const verdict = await this.waitForVerdict(error ? SEARCH_AFTER_ERROR_MS : undefined);
    if (verdict.is === 'accepted') return;
    if (verdict.is === 'rejected') throw new TxFailedError(verdict.status, verdict.reason);
    throw (
      error ?? verdict.cause ?? new Error('The chain has not decided about the transaction yet')
    );
  }

  override async getVerdict(): Promise<Verdict> {
    // The next node may lag, and not know the transaction yet.
    if (this.isAccepted) return { is: 'accepted' };
    const verdict = await super.getVerdict();
    if (verdict.is === 'accepted') {
      this.hasBeenAccepted = true;
      for (const coin of this.coins) this.chain.spentBy.set(utxoID(coin), this.txID);
    }
    return verdict;
  }
}
