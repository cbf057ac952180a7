import type { ChainAPI } from './chainApis';
import { RefusedError } from './errors';
import { txIDOf } from './signing';

/** Milliseconds. A chain decides within seconds, and a node that lags catches up. */
const FIRST_PAUSE = 100;
const LONGEST_PAUSE = 2000;
export const patience = { ms: 30_000 };

/** Reads again until the reading is settled or the patience has run out, and gives the last one. */
export async function readUntil<Reading>(
  read: () => Promise<Reading>,
  isSettled: (reading: Reading) => boolean,
): Promise<Reading> {
  const deadline = Date.now() + patience.ms;
  for (let pause = FIRST_PAUSE; ; pause = Math.min(pause * 2, LONGEST_PAUSE)) {
    const reading = await read();
    if (isSettled(reading) || Date.now() >= deadline) return reading;
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
}

export type Verdict =
  | { is: 'accepted' }
  /** With a status when the node had taken it. */
  | { is: 'refused'; reason: string; status?: string }
  | { is: 'undecided'; cause?: unknown };

/** Follows one transaction on its chain. */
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

  /** Still undecided when the chain takes too long, or cannot be asked. */
  waitForVerdict(): Promise<Verdict> {
    const read = () => this.getVerdict().catch((cause): Verdict => ({ is: 'undecided', cause }));
    return readUntil(read, ({ is }) => is !== 'undecided');
  }
}

/** Nothing has left the device until `submit` is called. */
export class SignedTx extends TxWatcher {
  constructor(
    chain: ChainAPI,
    readonly bytes: Uint8Array,
  ) {
    super(chain, txIDOf(bytes));
  }

  /** Hands it to the node and waits for the chain. What was accepted as an export can be imported. */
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
