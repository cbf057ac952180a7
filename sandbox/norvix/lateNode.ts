import { BLOCK_MS, Chain, type Receipt } from './chain';
import type { SignedTransaction } from './journal';

/**
 * The network as a node knows it that gets each block late, counted from the moment in which this is
 * made. It accepts a transaction by what it knows, and passes it on to the others.
 */
export class LateNode extends Chain {
  private readonly accepted = new Map<string, SignedTransaction>();
  private repeated = 0;

  constructor(
    private readonly network: Chain,
    blocks: number,
  ) {
    const now = () => network.now() - blocks * BLOCK_MS;
    super(network.name, network.chainId, now, network.start, network);
    this.repeated = network.executions.length;
  }

  /** Repeats the blocks that have arrived by now. */
  catchUp(): this {
    const arrived = this.network.executions
      .slice(this.repeated)
      .filter(({ block }) => block <= this.head + 1);
    for (const execution of arrived) this.run(execution);
    this.repeated += arrived.length;
    return this;
  }

  override signedTransaction(id: string): SignedTransaction | undefined {
    return this.accepted.get(id) ?? super.signedTransaction(id);
  }

  override executeSigned(signed: SignedTransaction): Receipt {
    const receipt = this.copy(this.now).executeSigned(signed);
    this.accepted.set(signed.id, signed);
    if (!this.network.signedTransaction(signed.id)) {
      try {
        this.network.executeSigned(signed);
      } catch {
        // The others refuse it, and nobody tells the wallet.
      }
    }
    return receipt;
  }
}
