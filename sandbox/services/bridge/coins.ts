import { tokenContracts } from '../../norvix/genesis';
import type { PerNetwork } from '../perNetwork';

/** A coin on an outside chain, as the bridge takes and gives it. */
export interface CoinWallet {
  /** Unique within its coin. */
  wallet: string;
  symbol: string;
  /** The chain's display name. */
  chain: string;
  network: string;
  precision: number;
  /** Whether payments on that chain name their receiver in a memo. */
  hasWithdrawMemo: boolean;
  /** What a withdrawal costs, in the coin itself. */
  fee: string;
}

export interface Coin {
  coin: string;
  name: string;
  /** The token that stands for the coin on Norvix. */
  xtokenSymbol: string;
  xtokenContract: string;
  xtokenPrecision: number;
  wallets: CoinWallet[];
}

const WITH_MEMO = ['Stellar', 'Stellar (Testnet)', 'Ripple'];

const at = (chain: string, network: string, precision: number, fee: string, wallet?: string) => ({
  chain,
  network,
  precision,
  fee,
  wallet,
  hasWithdrawMemo: WITH_MEMO.includes(chain),
});

const coin = (
  coin: string,
  name: string,
  xtokenSymbol: string,
  xtokenPrecision: number,
  ...wallets: ReturnType<typeof at>[]
): Coin => ({
  coin,
  name,
  xtokenSymbol,
  xtokenPrecision,
  xtokenContract: tokenContracts.get(xtokenSymbol) ?? '',
  wallets: wallets.map((entry) => ({ ...entry, symbol: coin, wallet: entry.wallet ?? coin })),
});

/** What the exchange and the bridge deal in. A coin without wallets lives on Norvix alone. */
export const COINS: PerNetwork<Coin[]> = {
  norvix: [
    coin(
      ...(['NVX', 'NVX Network', 'NVX', 4] as const),
      at('Ethereum', 'erc20', 4, '250', 'NVX-ERC20'),
      at('Binance (BEP20)', 'bep20', 4, '20', 'NVX-BEP20'),
    ),
    coin(
      ...(['USDC', 'USD Coin', 'XUSDC', 6] as const),
      at('Ethereum', 'erc20', 6, '5'),
      at('Stellar', 'xlm', 7, '0.1', 'USDC-XLM'),
    ),
    coin('ZRD', 'Tavro DAO', 'QOR', 8, at('Tavro L2', 'tavrol2', 8, '0.5', 'ZRD-TAVROL2')),
    coin(
      ...(['TAVRO', 'Tavro Blockchain', 'TAVRO', 8] as const),
      at('Tavro C-Chain', 'evm', 18, '0.02'),
      at('Ethereum', 'erc20', 18, '2', 'TAVRO-ERC20'),
    ),
    coin('BTC', 'Bitcoin', 'XBTC', 8, at('Bitcoin', 'mainnet', 8, '0.0002')),
    coin('ETH', 'Ethereum', 'XETH', 8, at('Ethereum', 'mainnet', 18, '0.002')),
    coin('USDT', 'Tether', 'XUSDT', 6, at('Ethereum', 'erc20', 6, '5')),
    coin('LTC', 'Litecoin', 'XLTC', 8, at('Litecoin', 'mainnet', 8, '0.01')),
    coin('XLM', 'Stellar', 'XXLM', 6, at('Stellar', 'mainnet', 7, '0.5')),
    coin('XRP', 'Ripple', 'XXRP', 6, at('Ripple', 'mainnet', 6, '0.25')),
    coin('DOGE', 'Dogecoin', 'XDOGE', 6, at('Dogecoin', 'mainnet', 8, '4')),
    coin('SOL', 'Solana', 'XSOL', 6, at('Solana', 'mainnet', 9, '0.01')),
    coin('BRIM', 'BRIM Protocol', 'BRIM', 4),
    coin('QVB', 'Tavro Dollar', 'QVB', 6),
  ],
  'norvix-test': [
    coin('NVX', 'NVX Network', 'NVX', 4),
    coin(
      ...(['USDC', 'USD Coin', 'XUSDC', 6] as const),
      at('Ethereum (Sepolia)', 'sepolia', 6, '5'),
      at('Stellar (Testnet)', 'xlm', 7, '0.1', 'USDC-XLM'),
    ),
    coin(
      ...(['TAVRO', 'Tavro Blockchain', 'TAVRO', 8] as const),
      at('Tavro C-Chain (Testnet)', 'evm', 18, '0.02'),
    ),
    coin('BTC', 'Bitcoin', 'XBTC', 8, at('Bitcoin (Testnet)', 'testnet', 8, '0.0002')),
    coin('ETH', 'Ethereum', 'XETH', 8, at('Ethereum (Sepolia)', 'sepolia', 18, '0.002')),
    coin('LTC', 'Litecoin', 'XLTC', 8, at('Litecoin (Testnet)', 'testnet', 8, '0.01')),
    coin('QVB', 'Tavro Dollar', 'QVB', 6),
  ],
};
