/** The URLs of one Norvix network's own services. */
export interface NorvixAddresses {
  chainId: string;
  nodes: string[];
  actionNodes: string[];
  transactionNodes: string[];
  /** The nodes in the bridge configuration. The developer's own node comes first. */
  bridgeNodes: string[];
  hyperion: string;
  lightApi: string;
  dexApi: string;
  atomicAssets: string;
  /** The AtomicAssets API of another operator, for a client that is created with a chain name. */
  alternativeAtomicAssets: string;
  chainInfo: string;
  identity: string;
  otc: string;
  payApi: string;
}

/**
 * The URLs and ids that these libraries need. They contain no host of their own: the settings of a build
 * have this structure.
 */
export interface ChainAddresses {
  norvix: Record<'norvix' | 'norvix-test', NorvixAddresses>;
  explorerApi: string;
  sites: {
    norvix: string;
    norvixExplorer: string;
    norvixExplorerTest: string;
    swap: string;
  };
  images: { logoEuroCoin: string };
  /** The other networks of the EOSIO family. Lists that equal `nodes` are omitted. */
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
    wax: ChainAddresses['eosio']['eos'];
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
  /** Block explorers of the chains that only the bridge reaches. */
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

let current: ChainAddresses | undefined;

/** Sets the URLs. The settings module calls this when it loads. */
export function setChainAddresses(addresses: ChainAddresses): void {
  current = addresses;
}

/** Returns the URLs. No module may keep them, since tables are loaded before the URLs are set. */
export function chainAddresses(): ChainAddresses {
  if (!current) throw new Error('Chain addresses are read before the settings have been loaded.');
  return current;
}

/** Returns the main network's services for "norvix", and the test network's for every other name. */
export function norvixAddresses(chainName: string | undefined): NorvixAddresses {
  return chainAddresses().norvix[chainName === 'norvix' ? 'norvix' : 'norvix-test'];
}
