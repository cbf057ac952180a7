import type { ChainAPI } from './chainApis';
import { RefusedError } from './errors';
import { txIDOf } from './signing';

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
): Promise<Reading> {
  const deadline = Date.now() + verdictTimeout.ms;
  for (let pause = FIRST_PAUSE_MS; ; pause = Math.min(pause * 2, MAX_PAUSE_MS)) {
    const reading = await read();
    if (isSettled(reading) || Date.now() >= deadline) return reading;
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
}

/** Whether a chain has accepted a transaction. */
export type Verdict =
  | { is: 'accepted' }
  /** The status is present if the node had accepted the transaction before the chain refused it. */
  | { is: 'refused'; reason: string; status?: string }
  | { is: 'undecided'; cause?: unknown };

/** Follows a transaction on its chain. */
export class TxWatcher {
  constructor(
    protected readonly chain: ChainAPI,
    readonly txID: string,
  ) {}

  async getVerdict(): Promise<Verdict> {
    const { status, reason = status } = await this.chain.getTxStatus(this.txID);
    if (status === 'Accepted' || status === 'Committed') return { is: 'accepted' };
    const hasFailed = ['Dropped', 'Rejected', 'Aborted'].includes(status);
    return hasFailed ? { is: 'refused', reason, status } : { is: 'undecided' };
  }

  /** The outcome stays undecided if the chain takes too long or does not respond. */
  waitForVerdict(): Promise<Verdict> {
    const read = () => this.getVerdict().catch((cause): Verdict => ({ is: 'undecided', cause }));
    return readUntil(read, ({ is }) => is !== 'undecided');
  }
}

/** A signed transaction. It does not leave the device until `submit` is called. */
export class SignedTx extends TxWatcher {
  constructor(
    chain: ChainAPI,
    readonly bytes: Uint8Array,
  ) {
    super(chain, txIDOf(bytes));
  }

  /** Broadcasts the transaction and waits for the chain. An accepted export can be imported. */
  async submit(): Promise<Verdict> {
    try {
      await this.chain.submitTx(this.bytes);
    } catch (error) {
      return error instanceof RefusedError
        ? { is: 'refused', reason: error.message }
        : { is: 'undecided', cause: error };
    }
    return this.waitForVerdict();
  }
}
