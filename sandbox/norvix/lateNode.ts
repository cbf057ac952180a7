import { BLOCK_MS, Chain, type Receipt } from './chain';
import type { SignedTransaction } from './journal';

/**
 * A node that gets each block late, from the moment of its creation on. It accepts transactions by its
 * outdated state, and passes them on to the other nodes.
 */
export class LateNode extends Chain {
  private readonly accepted = new Map<string, SignedTransaction>();
  private executed = 0;

  constructor(
    private readonly network: Chain,
    blocks: number,
  ) {
    const now = () => network.now() - blocks * BLOCK_MS;
    super(network.name, network.chainId, now, network.start, network);
    this.executed = network.executions.length;
  }

  /** Executes the transactions that have arrived by now. */
  catchUp(): this {
    const arrived = this.network.executions
      .slice(this.executed)
      .filter(({ block }) => block <= this.head + 1);
    for (const execution of arrived) this.run(execution);
    this.executed += arrived.length;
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
        // The other nodes refuse it, and the wallet does not learn of that.
      }
    }
    return receipt;
  }
}
