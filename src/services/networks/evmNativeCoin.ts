import type { TokenListEntry } from '@/types/assets';
import { EVM_TOKENS_PRECISIONS, type EvmChainName } from '@/types/chains';
import { evmNetworks } from '@/types/evmNetworks';
import { TOKEN_LOGOS_URLS } from './endpoints';
import { EVM_CHAINS_CONFIGS } from './evmChains';

type Numeric = number | string | null;

/** What an explorer knows of its network's own coin. Some explorers send numbers as strings. */
export interface EvmStats {
  coin_image?: string | null;
  coin_price?: Numeric;
  coin_price_change_percentage?: Numeric;
  market_cap?: Numeric;
}

const toNumber = (value: Numeric = 0) => Number(value) || 0;

/** Converts the network's own coin into an entry of the token list. */
export function convertStatToMarketToken(stats: EvmStats, chain: EvmChainName): TokenListEntry {
  const { name, symbol, token } = EVM_CHAINS_CONFIGS[chain];
  return {
    key: name,
    symbol,
    chain,
    metadata: { name: token, logo: stats.coin_image || TOKEN_LOGOS_URLS[`${token}-${symbol}`] },
    supply: { precision: EVM_TOKENS_PRECISIONS[chain] },
    price: {
      // The coins of test networks are free, but an explorer can give them the price of the real ones.
      usd: evmNetworks[chain].isTest ? 0 : toNumber(stats.coin_price),
      change_24hr: toNumber(stats.coin_price_change_percentage),
      marketcap_usd: toNumber(stats.market_cap),
      volume_usd_24h: 0,
    },
  };
}
