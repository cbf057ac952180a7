/** The chains of the bridge coins, with their names in the table of the bridge's contract. */
export const Chains = {
  BitcoinMainnet: 'Bitcoin',
  BitcoinTestnet: 'Bitcoin (Testnet)',
  EthereumMainnet: 'Ethereum',
  EthereumSepolia: 'Ethereum (Sepolia)',
  LitecoinMainnet: 'Litecoin',
  LitecoinTestnet: 'Litecoin (Testnet)',
  BitcoinCashMainnet: 'Bitcoin Cash',
  BitcoinCashTestnet: 'Bitcoin Cash (Testnet)',
  StellarMainnet: 'Stellar',
  StellarTestnet: 'Stellar (Testnet)',
  NorvixMainnet: 'Norvix',
  NorvixTestnet: 'Norvix (Testnet)',
  PolkadotMainnet: 'Polkadot',
  BinanceBEP2: 'Binance (BEP2)',
  BinanceBEP20: 'Binance (BEP20)',
  EosMainnet: 'EOS',
  EosTestnet: 'EOS (Jungle Testnet)',
  HederaMainnet: 'Hedera (Mainnet)',
  HederaTestnet: 'Hedera (Testnet)',
  DogeMainnet: 'Dogecoin',
  CardanoMainnet: 'Cardano',
  AvalancheXChain: 'Avalanche X-Chain',
  AvalancheCChain: 'Avalanche C-Chain',
  PolygonMainnet: 'Polygon',
  TerraMainnet: 'Terra',
  RippleMainnet: 'Ripple',
  SolanaMainnet: 'Solana',
  XDCMainnet: 'XDC Network',
  TavroXTestnet: 'Tavro X-Chain (Testnet)',
  TavroCTestnet: 'Tavro C-Chain (Testnet)',
  TavroCMainnet: 'Tavro C-Chain',
  TavroL2Mainnet: 'Tavro L2',
  TavroL2Testnet: 'Tavro L2 (Testnet)',
} as const;
export type Chains = (typeof Chains)[keyof typeof Chains];

/** The kind of network on which the bridge has its wallet for a coin. */
export const Networks = {
  Mainnet: 'mainnet',
  Testnet: 'testnet',
  ERC20: 'erc20',
  BEP20: 'bep20',
  XLM: 'xlm',
  AVM: 'avm',
  EVM: 'evm',
  TAVROL2: 'tavrol2',
  Sepolia: 'sepolia',
} as const;
export type Networks = (typeof Networks)[keyof typeof Networks];

/** The operator of the bridge's wallet for a coin. */
export const Providers = {
  FIREBLOCKS: 'fireblocks',
  TAVRO: 'tavro',
  TAVROL2: 'tavrol2',
} as const;
export type Providers = (typeof Providers)[keyof typeof Providers];

/** The direction of a deposit or a Tavro transaction. */
export const Type = { RECEIVE: 'receive', SEND: 'send' } as const;
export type Type = (typeof Type)[keyof typeof Type];

export const Status = {
  PENDING: 'pending',
  SUCCESS: 'success',
  FAIL: 'fail',
  PROCESSING: 'processing',
} as const;
export type Status = (typeof Status)[keyof typeof Status];

// The wallet does not use the next three tables, but other programs import them.
export const logStatus = {
  CREATE: 'create',
  UPDATE: 'update',
  TRANSFER: 'transfer',
  CANCEL: 'cancel',
  DELETE: 'delete',
} as const;

export const ITopics = { TRADES: 'TRADES', ORDERS: 'ORDERS' } as const;

export const TOPICS = { TRADES: { topic: 'TRADES' }, ORDERS: { topic: 'ORDERS' } } as const;

// The actions of the exchange's contract contain the numbers below.
export enum orderType {
  ORDERBOOK = 0,
  LIMIT = 1,
  STOPLOSS = 2,
  TAKEPROFIT = 3,
}

export enum orderSide {
  INVALID = 0,
  BUY = 1,
  SELL = 2,
}

export enum fillType {
  GTC = 0,
  IOC = 1,
  POST_ONLY = 2,
}

/** Some of the chains whose addresses have the same format, so that users could confuse them. */
export const similarChains: Partial<Record<Chains, Chains[]>> = {
  [Chains.EthereumMainnet]: [Chains.BinanceBEP20],
  [Chains.BinanceBEP20]: [Chains.EthereumMainnet],
};
