import { tokenContracts } from '../../norvix/genesis';
import type { PerNetwork } from '../perNetwork';

/** A coin on one of the outside chains where the bridge accepts deposits and pays out withdrawals. */
export interface CoinWallet {
  /** An id, which is unique among the wallets of a coin. */
  wallet: string;
  symbol: string;
  /** The chain's display name. */
  chain: string;
  /** The chain's name in requests to the bridge, such as "erc20". */
  network: string;
  precision: number;
  /** Whether payments on that chain need a memo that identifies the recipient. */
  hasWithdrawMemo: boolean;
  /** The fee of a withdrawal, in the coin itself. */
  fee: string;
}

export interface Coin {
  coin: string;
  name: string;
  /** The token that represents the coin on Norvix. */
  xtokenSymbol: string;
  xtokenContract: string;
  xtokenPrecision: number;
  wallets: CoinWallet[];
}

const CHAINS_WITH_MEMO = ['Stellar', 'Stellar (Testnet)', 'Ripple'];

const walletOn = (
  chain: string,
  network: string,
  precision: number,
  fee: string,
  wallet?: string,
) => ({
  chain,
  network,
  precision,
  fee,
  wallet,
  hasWithdrawMemo: CHAINS_WITH_MEMO.includes(chain),
});

const coin = (
  coin: string,
  name: string,
  xtokenSymbol: string,
  xtokenPrecision: number,
  ...wallets: ReturnType<typeof walletOn>[]
): Coin => ({
  coin,
  name,
  xtokenSymbol,
  xtokenPrecision,
  xtokenContract: tokenContracts.get(xtokenSymbol) ?? '',
  wallets: wallets.map((entry) => ({ ...entry, symbol: coin, wallet: entry.wallet ?? coin })),
});

/** The coins of the exchange and the bridge. A coin without wallets exists only on Norvix. */
export const COINS: PerNetwork<Coin[]> = {
  norvix: [
    coin(
      'NVX',
      'NVX Network',
      'NVX',
      4,
      walletOn('Ethereum', 'erc20', 4, '250', 'NVX-ERC20'),
      walletOn('Binance (BEP20)', 'bep20', 4, '20', 'NVX-BEP20'),
    ),
    coin(
      'USDC',
      'USD Coin',
      'XUSDC',
      6,
      walletOn('Ethereum', 'erc20', 6, '5'),
      walletOn('Stellar', 'xlm', 7, '0.1', 'USDC-XLM'),
    ),
    coin('ZRD', 'Tavro DAO', 'QOR', 8, walletOn('Tavro L2', 'tavrol2', 8, '0.5', 'ZRD-TAVROL2')),
    coin(
      'TAVRO',
      'Tavro Blockchain',
      'TAVRO',
      8,
      walletOn('Tavro C-Chain', 'evm', 18, '0.02'),
      walletOn('Ethereum', 'erc20', 18, '2', 'TAVRO-ERC20'),
    ),
    coin('BTC', 'Bitcoin', 'XBTC', 8, walletOn('Bitcoin', 'mainnet', 8, '0.0002')),
    coin('ETH', 'Ethereum', 'XETH', 8, walletOn('Ethereum', 'mainnet', 18, '0.002')),
    coin('USDT', 'Tether', 'XUSDT', 6, walletOn('Ethereum', 'erc20', 6, '5')),
    coin('LTC', 'Litecoin', 'XLTC', 8, walletOn('Litecoin', 'mainnet', 8, '0.01')),
    coin('XLM', 'Stellar', 'XXLM', 6, walletOn('Stellar', 'mainnet', 7, '0.5')),
    coin('XRP', 'Ripple', 'XXRP', 6, walletOn('Ripple', 'mainnet', 6, '0.25')),
    coin('DOGE', 'Dogecoin', 'XDOGE', 6, walletOn('Dogecoin', 'mainnet', 8, '4')),
    coin('SOL', 'Solana', 'XSOL', 6, walletOn('Solana', 'mainnet', 9, '0.01')),
    coin('BRIM', 'BRIM Protocol', 'BRIM', 4),
    coin('QVB', 'Tavro Dollar', 'QVB', 6),
  ],
  'norvix-test': [
    coin('NVX', 'NVX Network', 'NVX', 4),
    coin(
      'USDC',
      'USD Coin',
      'XUSDC',
      6,
      walletOn('Ethereum (Sepolia)', 'sepolia', 6, '5'),
      walletOn('Stellar (Testnet)', 'xlm', 7, '0.1', 'USDC-XLM'),
    ),
    coin(
      'TAVRO',
      'Tavro Blockchain',
      'TAVRO',
      8,
      walletOn('Tavro C-Chain (Testnet)', 'evm', 18, '0.02'),
    ),
    coin('BTC', 'Bitcoin', 'XBTC', 8, walletOn('Bitcoin (Testnet)', 'testnet', 8, '0.0002')),
    coin('ETH', 'Ethereum', 'XETH', 8, walletOn('Ethereum (Sepolia)', 'sepolia', 18, '0.002')),
    coin('LTC', 'Litecoin', 'XLTC', 8, walletOn('Litecoin (Testnet)', 'testnet', 8, '0.01')),
    coin('QVB', 'Tavro Dollar', 'QVB', 6),
  ],
};
