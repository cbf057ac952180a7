import type { Clock } from './clock';
import { OtherNetworks } from './eosio/networks';
import { Anvils } from './evm/anvil';
import type { LaggingNode } from './norvix/laggingNode';
import { type Networks, norvixNetworks } from './norvix/networks';
import { BridgeRecords } from './services/bridge/records';
import { Members } from './services/identity/members';
import { Outbox } from './services/identity/outbox';
import { KycApplications } from './services/kyc';
import { LinkChannels } from './services/linkChannels';
import { NftPrices } from './services/nfts/prices';
import { perNetwork } from './services/perNetwork';
import { Prices } from './services/prices';
import { TavroNetwork } from './tavro/network';
import type { TavroName } from './tavro/parameters';
import { Relay } from './walletConnect/relay';

/** The state of everything outside the wallet: all chains and services. A reset creates a new world. */
export class World {
  /** Accounts, tables and history of the Norvix networks; every service reads them from here. */
  readonly norvix: Networks;
  /** Nodes that lag behind the others, by the name of their service. */
  readonly laggingNodes = new Map<string, LaggingNode>();
  /** Other networks of the EOSIO family, which only the chain libraries read. */
  readonly eosio: OtherNetworks;
  /** Applications to the explorer's verification service. */
  readonly kyc = perNetwork(() => new KycApplications());
  /** The delays of history indexers, by the name of their service. Those that are not listed have none. */
  readonly indexers = new Map<string, IndexerState>();
  /** The prices of tokens and currencies. */
  readonly prices = new Prices();
  readonly nftPrices = perNetwork(() => new NftPrices());
  /** The users of the identity service, with the features that each may use. */
  readonly members = perNetwork(() => new Members());
  readonly outbox: Outbox;
  /** Where the device's IP address is. */
  location: Location = { country_code: 'NZ', region_code: 'WGN' };
  /** Quoted fees, and withdrawals to outside chains. */
  readonly bridge = perNetwork((network) => new BridgeRecords(network));
  /** The EVM nodes that have been used so far. Each is a process that `stop` ends. */
  readonly anvils: Anvils;
  readonly tavro: Record<TavroName, TavroNetwork>;
  /** The channels of link sessions between sites and the wallet. */
  readonly links = new LinkChannels();
  /** WalletConnect's relay. */
  readonly relay = new Relay();
  /** The origins of WalletConnect messages, as the verify service has seen them, by the messages' hashes. */
  readonly attestedOrigins = new Map<string, string>();
  readonly onStop: (() => void)[] = [];

  constructor(readonly clock: Clock) {
    this.norvix = norvixNetworks(clock);
    this.eosio = new OtherNetworks(clock);
    this.outbox = new Outbox(clock.now);
    this.anvils = new Anvils(clock);
    this.tavro = {
      tavro: new TavroNetwork('tavro', clock, this.anvils),
      'tavro-test': new TavroNetwork('tavro-test', clock, this.anvils),
    };
  }

  stop(): void {
    this.anvils.stop();
    for (const stop of this.onStop) stop();
  }
}

/** Where the caller's IP address is. */
export interface Location {
  /** Codes of the country and of its region: "US" and "NY". */
  country_code: string;
  region_code: string;
}

/** The delays of a history indexer. */
export interface IndexerState {
  /** How many of the newest blocks it has not read yet. */
  blocksBehind: number;
  /** The duration of a query that it reports, in milliseconds. */
  queryTime: number;
}
