import type { Chain } from '@libs/tavro-client/kit/addresses';
import { type Transaction, type UTXO, utxoID } from '@libs/tavro-client/kit/formats';
import type { Entry, Ledger } from './ledger';
import { SpentRefusal } from './parameters';
import { withAllLists } from './rules';

/** The state of a chain as its node knows it, if it has not read the newest transactions. */
export class NodeView {
  /** The transactions that the node has not read, newest first. An export also counts for its destination. */
  private readonly unread: Entry[];

  constructor(
    private readonly ledger: Ledger,
    private readonly chain: Chain,
    blocksBehind: number,
  ) {
    const ofChain = ledger.entries.filter(
      ({ chain: on, peer, tx }) => on === chain || (peer === chain && 'destination' in tx),
    );
    this.unread = ofChain.reverse().slice(0, blocksBehind);
  }

  ownedBy(addresses: readonly string[], source?: Chain): UTXO[] {
    const owners = new Set(addresses);
    return [...this.pool(source).values()].filter(({ output }) =>
      output.addresses.some((address) => owners.has(address)),
    );
  }

  hasUsed(address: string): boolean {
    const key = `${this.chain} ${address}`;
    const isUnread = this.unread.some(({ firstUsed }) => firstUsed?.includes(key));
    return this.ledger.used[this.chain].has(address) && !isUnread;
  }

  hasRead(txID: string): boolean {
    return !this.unread.some((entry) => entry.txID === txID);
  }

  /** Throws a `SpentRefusal` if the node does not know one of the outputs that are spent. */
  checkInputs(tx: Transaction, peer?: Chain): void {
    const isKnownFrom = (source?: Chain) => {
      const pool = this.pool(source);
      return (input: { txID: string; index: number }) => pool.has(utxoID(input));
    };
    const { inputs, imported } = withAllLists(tx);
    const areKnown = inputs.every(isKnownFrom()) && imported.every(isKnownFrom(peer));
    if (!areKnown) throw new SpentRefusal();
  }

  /** Returns the ledger's unspent outputs, without the effects of the unread transactions. */
  private pool(source?: Chain): Map<string, UTXO> {
    const pool = new Map(this.ledger.pool(this.chain, source));
    for (const { chain, peer, tx, consumed, emitted } of this.unread) {
      for (const utxo of emitted) pool.delete(utxoID(utxo));
      if (chain !== this.chain || (source && source !== peer)) continue;
      // The outputs that were imported follow those that were spent on the chain itself.
      const ownCount = tx.inputs.length;
      const spent = source ? consumed.slice(ownCount) : consumed.slice(0, ownCount);
      for (const utxo of spent) pool.set(utxoID(utxo), utxo);
    }
    return pool;
  }
}
