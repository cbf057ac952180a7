/** One Norvix network's own services. */
export interface NorvixAddresses {
  chainId: string;
  nodes: string[];
  actionNodes: string[];
  transactionNodes: string[];
  /** The nodes that the bridge configuration lists; the maker's own comes first. */
  bridgeNodes: string[];
  hyperion: string;
  lightApi: string;
  dexApi: string;
  atomicAssets: string;
  /** The AtomicAssets API of another operator, for a client that is made with a chain name. */
  atomicAssetsOfClient: string;
  chainInfo: string;
  identity: string;
  otc: string;
  payApi: string;
}

/**
 * The addresses and ids that these libraries need. They know no host of their own; the settings of
 * a build have this shape.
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
  /** The other networks of the EOSIO family. Lists that equal `nodes` are left out. */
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
    /** `site` is its block explorer, `protocolSite` that of its makers. */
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
    /** Ids of coins at the price-data site and in the register of crypto-assets. */
    priceIds: { STRX: string; LUNR: string; SENSE: string };
    assetIds: { NVX: string; ZRD: string; TAVRO: string; BRIM: string; LUNR: string };
  };
}

let current: ChainAddresses | undefined;

/** Hands the addresses in; the settings module does it when it loads. */
export function setChainAddresses(addresses: ChainAddresses): void {
  current = addresses;
}

/** Read at each use, never kept by a module: tables are loaded before the addresses are known. */
export function chainAddresses(): ChainAddresses {
  if (!current) throw new Error('Chain addresses are read before the settings have been loaded.');
  return current;
}

/** The main network's services for exactly "norvix", the test network's for every other name. */
export function norvixAddresses(chainName: string | undefined): NorvixAddresses {
  return chainAddresses().norvix[chainName === 'norvix' ? 'norvix' : 'norvix-test'];
}
