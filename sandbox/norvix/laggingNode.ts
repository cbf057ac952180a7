import type { SignedTransaction } from './actions';
import { BLOCK_MS, Chain, type Receipt } from './chain';

/**
 * A node that receives each new block late. It checks transactions against its outdated state, and
 * passes those that it accepts on to the other nodes.
 */
export class LaggingNode extends Chain {
  private readonly accepted = new Map<string, SignedTransaction>();
  /** How many of the network's new transactions this node has received. */
  private receivedCount = 0;

  constructor(
    private readonly network: Chain,
    blocksBehind: number,
  ) {
    const now = () => network.now() - blocksBehind * BLOCK_MS;
    super(network.name, network.chainId, now, network.start, network);
    this.receivedCount = network.newTransactions.length;
  }

  /** Executes the transactions in the blocks that have arrived since the last call. */
  catchUp(): this {
    // The block after the head is still being produced, but its transactions already count.
    const arrived = this.network.newTransactions
      .slice(this.receivedCount)
      .filter(({ block }) => block <= this.head + 1);
    for (const execution of arrived) this.run(execution);
    this.receivedCount += arrived.length;
    return this;
  }

  override signedTransaction(id: string): SignedTransaction | undefined {
    return this.accepted.get(id) ?? super.signedTransaction(id);
  }

  override executeSigned(signed: SignedTransaction): Receipt {
    // This node's own state changes only when the block with the transaction arrives.
    const receipt = this.copy(this.now).executeSigned(signed);
    this.accepted.set(signed.id, signed);
    if (!this.network.signedTransaction(signed.id)) {
      try {
        this.network.executeSigned(signed);
      } catch {
        // The other nodes refuse the transaction, but the wallet is told that it was accepted.
      }
    }
    return receipt;
  }
}
