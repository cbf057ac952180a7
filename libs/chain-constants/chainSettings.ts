/** The services of one Norvix network. */
export interface NorvixSettings {
  chainId: string;
  nodes: string[];
  actionNodes: string[];
  transactionNodes: string[];
  /** The nodes in the configuration of the bridge. */
  bridgeNodes: string[];
  /** The history indexers, of which the app uses the fastest that is in step with the chain. */
  hyperion: string[];
  lightApi: string;
  dexApi: string;
  atomicAssets: string;
  /**
   * The NFT index of another operator, for clients that are created with a name (`new ApiClass('norvix')`).
   */
  alternativeAtomicAssets: string;
  chainInfo: string;
  identity: string;
  otc: string;
  payApi: string;
}

/**
 * The part of a build's settings that the libraries in `libs` need, since these contain no URLs of their own.
 * `settings/README.md` explains each field.
 */
export interface ChainSettings {
  norvix: Record<'norvix' | 'norvix-test', NorvixSettings>;
  explorerApi: string;
  sites: {
    norvix: string;
    norvixExplorer: string;
    norvixExplorerTest: string;
    swap: string;
  };
  images: { logoEuroCoin: string };
  /** The other networks of the EOSIO family. Those without `actionNodes` and `transactionNodes` use `nodes`. */
  eosio: {
    explorerTitle: string;
    proxyDirectory: string;
    eos: {
      site: string;
      nodes: string[];
      actionNodes: string[];
      transactionNodes: string[];
      hyperion: string;
      lightApi: string;
      atomicAssets: string;
      simpleAssets: string;
    };
    wax: ChainSettings['eosio']['eos'];
    local: { site: string };
    jungle: {
      nodes: string[];
      actionNodes: string[];
      transactionNodes: string[];
      hyperion: string;
      lightApi: string;
    };
    jungle3: {
      site: string;
      nodes: string[];
      actionNodes: string[];
      transactionNodes: string[];
      hyperion: string;
    };
    kylin: { site: string; nodes: string[]; hyperion: string };
    /** `site` is the block explorer, and `protocolSite` the site of the network's developers. */
    fio: { site: string; protocolSite: string; nodes: string[]; hyperion: string };
    'eos-test': { chainId: string };
    'wax-test': {
      site: string;
      nodes: string[];
      hyperion: string;
      lightApi: string;
      atomicAssets: string;
    };
    'fio-test': { site: string; nodes: string[]; hyperion: string };
  };
  /** The block explorers of chains that the wallet reaches only through the bridge. */
  explorers: {
    bitcoin: string;
    bitcoinTest: string;
    /** One site for several coins, and its counterpart for their test networks. */
    multiCoin: string;
    multiCoinTest: string;
    stellarTest: string;
    polkadot: string;
    binanceBep2: string;
    binanceBep20: string;
    eos: string;
    eosTest: string;
    hedera: string;
    hederaTest: string;
    cardano: string;
    avalancheX: string;
    avalancheC: string;
    polygon: string;
    terra: string;
    ripple: string;
    solana: string;
    xdc: string;
  };
  tavro: Record<'main' | 'test', { scan: string }>;
  evm: Record<'ethereum' | 'sepolia' | 'tavrol2' | 'tavrol2-test', { explorer: string }>;
  bridge: {
    mapsKey: string;
    tokenContracts: { 'NVX-ERC20': string; 'NVX-BEP20': string; 'ZRD-TAVROL2': string };
    /** The ids of coins at the price service and in the register of crypto-assets. */
    priceIds: { STRX: string; LUNR: string; SENSE: string };
    assetIds: { NVX: string; ZRD: string; TAVRO: string; BRIM: string; LUNR: string };
  };
}

let current: ChainSettings | undefined;

/** Must be called before anything else in these libraries. `src/settings` does so when it loads. */
export function setChainSettings(settings: ChainSettings): void {
  current = settings;
}

/** Must not be called while a module loads, since the settings may not be set yet. */
export function chainSettings(): ChainSettings {
  if (!current) throw new Error('The chain settings are read before they have been set.');
  return current;
}

/**
 * Returns the services of the main network for "norvix", and those of the test network for any other name.
 */
export function norvixSettings(chainName: string | undefined): NorvixSettings {
  return chainSettings().norvix[chainName === 'norvix' ? 'norvix' : 'norvix-test'];
}
