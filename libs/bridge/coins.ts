import { chainSettings } from '@libs/chain-constants/chainSettings';
import type { BridgeCoin, BridgeCoinWallet } from './bridgeCoin';
import { type CoinEntry, coinRegistry, type WalletEntry } from './coinRegistry';
import { Providers } from './enums';

export interface BridgeCoinSets {
  allCoins: BridgeCoin[];
  swapCoins: BridgeCoin[];
  bridgeCoins: BridgeCoin[];
  lendCoins: BridgeCoin[];
  borrowCoins: BridgeCoin[];
  /** The coins that can be lent or borrowed. */
  brimCoins: BridgeCoin[];
  allEnabledCoins: BridgeCoin[];
}

/** Returns the coins for "norvix" or "norvix-test". For any other name most coins have no wallets. */
export function initializeCoins(chainName: string): BridgeCoinSets {
  return coinSets(coinRegistry(chainName).map(completeCoin));
}

function completeCoin({
  allowSwap = false,
  allowBridge = false,
  allowLend = false,
  allowBorrow = false,
  name,
  coin,
  xtokenSymbol = `X${coin}`,
  xtokenPrecision,
  xtokenContract = 'xtokens',
  wallets = [],
  image = `${chainSettings().sites.swap}/img/tokens/${coin.toLowerCase()}.png`,
  coingeckoId = '',
  unifiedCryptoassetId = '',
}: CoinEntry): BridgeCoin {
  return {
    allowSwap,
    allowBridge,
    allowLend,
    allowBorrow,
    name,
    coin,
    xtokenSymbol,
    xtokenPrecision,
    xtokenContract,
    wallets: wallets.map((wallet) => completeWallet(coin, wallet)),
    image,
    coingeckoId,
    unifiedCryptoassetId,
  };
}

function completeWallet(
  coin: string,
  {
    wallet = coin,
    symbol = coin,
    chain,
    network,
    precision,
    contract,
    provider = Providers.FIREBLOCKS,
    hasWithdrawMemo = false,
  }: WalletEntry,
): BridgeCoinWallet {
  return {
    wallet,
    symbol,
    chain,
    network,
    precision,
    ...(contract !== undefined && { contract }),
    provider,
    hasWithdrawMemo,
  };
}

/**
 * Groups the coins by their use. Throws if a coin has two wallets on one chain, since only one would be
 * found.
 */
export function coinSets(allCoins: BridgeCoin[]): BridgeCoinSets {
  for (const { coin, wallets } of allCoins) {
    if (new Set(wallets.map(({ chain }) => chain)).size < wallets.length) {
      throw new Error(`Coin ${coin} has duplicate chains in wallet`);
    }
  }
  return {
    allCoins,
    swapCoins: allCoins.filter((coin) => coin.allowSwap),
    bridgeCoins: allCoins.filter((coin) => coin.allowBridge),
    lendCoins: allCoins.filter((coin) => coin.allowLend),
    borrowCoins: allCoins.filter((coin) => coin.allowBorrow),
    brimCoins: allCoins.filter((coin) => coin.allowLend || coin.allowBorrow),
    allEnabledCoins: allCoins.filter(
      (coin) => coin.allowSwap || coin.allowBridge || coin.xtokenSymbol === 'QVB',
    ),
  };
}

/** Returns whether two coins are represented by the same token on the Norvix chain. */
export function isSameToken(a: BridgeCoin, b: BridgeCoin): boolean {
  return (
    a.xtokenSymbol === b.xtokenSymbol &&
    a.xtokenPrecision === b.xtokenPrecision &&
    a.xtokenContract === b.xtokenContract
  );
}
