import type { Clock } from './clock';
import { type Networks, norvixNetworks } from './norvix/networks';
import type { IndexerState } from './services/indexer';
import { Prices } from './services/prices';

/** The state of everything outside the wallet. A reset makes a new one. */
export class World {
  /** Accounts, tables and history of the Norvix networks; every service reads them from here. */
  readonly norvix: Networks;
  /** History indexers that are slow or late, by their service's name. */
  readonly indexers = new Map<string, IndexerState>();
  /** What tokens and currencies are worth. */
  readonly prices = new Prices();

  constructor(readonly clock: Clock) {
    this.norvix = norvixNetworks(clock);
  }
}
