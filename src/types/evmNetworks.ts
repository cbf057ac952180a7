interface EvmNetwork {
  /** The display name, which is unique. */
  label: string;
  /** The name and the symbol of the native coin. */
  coin: string;
  symbol: string;
  /** A decimal number. */
  chainId: string;
  isTest: boolean;
  /** Whether the network charges for storing a transaction on Ethereum, in addition to the gas. */
  hasDataFee: boolean;
  /** Whether the app appends "/v3/" and `evm.providerKey` from the settings to the URL of the node. */
  needsProviderKey: boolean;
  /** Whether the portfolio page, which is a separate website, already shows the network. */
  isInPortfolio: boolean;
}

/**
 * Every EVM network, in the order in which screens list them. The tables in chains.ts and the types of
 * all other tables come from this record. A network is saved under its name: never change one.
 */
export const evmNetworks = {
  tavrol2: {
    label: 'Tavro L2',
    coin: 'Ethereum',
    symbol: 'ETH',
    chainId: '1750',
    isTest: false,
    hasDataFee: true,
    needsProviderKey: false,
    isInPortfolio: true,
  },
  'tavrol2-test': {
    label: 'Tavro L2 Testnet',
    coin: 'Ethereum',
    symbol: 'ETH',
    chainId: '1740',
    isTest: true,
    hasDataFee: true,
    needsProviderKey: false,
    isInPortfolio: false,
  },
  ethereum: {
    label: 'Ethereum',
    coin: 'Ethereum',
    symbol: 'ETH',
    chainId: '1',
    isTest: false,
    hasDataFee: false,
    needsProviderKey: true,
    isInPortfolio: true,
  },
  sepolia: {
    label: 'Sepolia ETH',
    coin: 'Sepolia ETH',
    symbol: 'SETH',
    chainId: '11155111',
    isTest: true,
    hasDataFee: false,
    needsProviderKey: true,
    isInPortfolio: false,
  },
  optimism: {
    label: 'Optimism',
    coin: 'Ethereum',
    symbol: 'ETH',
    chainId: '10',
    isTest: false,
    hasDataFee: true,
    needsProviderKey: true,
    isInPortfolio: true,
  },
  'optimism-sepolia': {
    label: 'Sepolia OP',
    coin: 'Sepolia OP',
    symbol: 'OETH',
    chainId: '11155420',
    isTest: true,
    hasDataFee: true,
    needsProviderKey: true,
    isInPortfolio: false,
  },
} satisfies Record<string, EvmNetwork>;
