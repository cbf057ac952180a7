import type { Chain } from '@libs/tavro-client/kit/addresses';
import { type Transaction, type UTXO, utxoID } from '@libs/tavro-client/kit/formats';
import type { Entry, Ledger } from './ledger';
import { SpentRefusal } from './parameters';
import { withAllLists } from './rules';

/** The state that the node of one chain knows while it has not read the newest transactions. */
export class NodeView {
  /** The unread transactions, newest first. An export also belongs to its destination. */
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

  /** @throws SpentRefusal for an output that has not reached this node */
  checkInputs(tx: Transaction, peer?: Chain): void {
    const knows = (source?: Chain) => {
      const pool = this.pool(source);
      return (input: { txID: string; index: number }) => pool.has(utxoID(input));
    };
    const { inputs, imported } = withAllLists(tx);
    if (!inputs.every(knows()) || !imported.every(knows(peer))) throw new SpentRefusal();
  }

  private pool(source?: Chain): Map<string, UTXO> {
    const pool = new Map(this.ledger.pool(this.chain, source));
    for (const { chain, peer, tx, consumed, emitted } of this.unread) {
      for (const utxo of emitted) pool.delete(utxoID(utxo));
      if (chain !== this.chain) continue;
      const imports = consumed.slice(tx.inputs.length);
      const restored = source ? peer === source && imports : consumed.slice(0, tx.inputs.length);
      for (const utxo of restored || []) pool.set(utxoID(utxo), utxo);
    }
    return pool;
  }
}
