import type { Chain } from '@libs/tavro-client/kit/addresses';
import { type Transaction, type UTXO, utxoID } from '@libs/tavro-client/kit/formats';
import type { Entry, Ledger } from './ledger';
import { SpentRefusal } from './parameters';
import { withAllLists } from './rules';

/** The state of a chain as its node knows it. The node may not have read the newest transactions yet. */
export class NodeView {
  /** The transactions that the node has not read, newest first. They include exports to this chain. */
  private readonly unread: Entry[];

  constructor(
    private readonly ledger: Ledger,
    private readonly chain: Chain,
    blocksBehind: number,
  ) {
    const ofChain = ledger.entries.filter(
      (entry) => entry.chain === chain || (entry.peer === chain && 'destination' in entry.tx),
    );
    this.unread = ofChain.reverse().slice(0, blocksBehind);
  }

  ownedBy(addresses: readonly string[], source?: Chain): UTXO[] {
    const owners = new Set(addresses);
    return [...this.pool(source).values()].filter(({ output }) =>
      output.addresses.some((address) => owners.has(address)),
    );
  }

  isUsed(address: string): boolean {
    const key = `${this.chain} ${address}`;
    const isUnread = this.unread.some(({ firstUsed }) => firstUsed?.includes(key));
    return this.ledger.used[this.chain].has(address) && !isUnread;
  }

  hasRead(txID: string): boolean {
    return !this.unread.some((entry) => entry.txID === txID);
  }

  /** Throws a `SpentRefusal` if the node does not know an output that the transaction spends. */
  checkInputs(tx: Transaction, peer?: Chain): void {
    const { inputs, imported } = withAllLists(tx);
    const ownPool = this.pool();
    const importPool = this.pool(peer);
    const areKnown =
      inputs.every((input) => ownPool.has(utxoID(input))) &&
      imported.every((input) => importPool.has(utxoID(input)));
    if (!areKnown) throw new SpentRefusal();
  }

  /**
   * Returns the chain's unspent outputs, or with `source` those that can be imported from there, without the
   * effects of the unread transactions.
   */
  private pool(source?: Chain): Map<string, UTXO> {
    const pool = new Map(this.ledger.pool(this.chain, source));
    for (const { chain, peer, tx, consumed, emitted } of this.unread) {
      for (const utxo of emitted) pool.delete(utxoID(utxo));
      if (chain !== this.chain || (source && source !== peer)) continue;
      // `consumed` lists the outputs that were spent on the chain itself, and then the imported ones.
      const ownCount = tx.inputs.length;
      const spent = source ? consumed.slice(ownCount) : consumed.slice(0, ownCount);
      for (const utxo of spent) pool.set(utxoID(utxo), utxo);
    }
    return pool;
  }
}
