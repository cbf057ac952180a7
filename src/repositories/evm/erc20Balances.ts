import type { EvmWallet } from '@libs/evm/evmWallet';
import { ONE_SECOND } from '@/lib/time';
import { isTavroL2Chain } from '@/services/networks/chainFamilies';
import { TOKEN_LOGOS_URLS } from '@/services/networks/endpoints';
import { ERC_20_TOKEN_STUBS, isTavroDao } from '@/services/networks/tokenStubs';
import type { AccountAsset, TokenListEntry } from '@/types/assets';
import { TAVRO_DAO_SYMBOL } from '@/types/chains';
import { ETokenType } from '@/types/enums';
import { type EvmTokenBalanceRecord, TOKEN_LABEL_MAP } from '@/types/tokenLists';
import { erc20Balances } from './explorerResponses';
import { networkOf, readExplorerList } from './network';

type Records = readonly EvmTokenBalanceRecord[];

/**
 * Returns the wallet's balances. Throws if the explorer fails: an empty list would hide every token.
 */
export async function fetchERC20TokenData(wallet: EvmWallet): Promise<Records> {
  // This list needs long if strangers have sent the wallet many thousands of tokens.
  const request = { timeout: 25 * ONE_SECOND };
  const records = await readExplorerList(wallet, 'token-balances', erc20Balances, request);
  return isTavroL2Chain(networkOf(wallet).name) ? applyStubsForPriorityTokens(records) : records;
}

/** Adds the own token of Tavro L2, which is listed there even for users who hold none. */
function applyStubsForPriorityTokens(records: Records): Records {
  const stub = ERC_20_TOKEN_STUBS[TAVRO_DAO_SYMBOL];
  const isListed = records.some(({ token }) => isTavroDao(token.address_hash));
  return stub && !isListed ? [...records, stub] : records;
}

export const extractERC20Assets = (records: Records): AccountAsset[] =>
  records.map(({ token, value }) => ({
    symbol: token.symbol,
    contract: token.address_hash,
    amount: value,
    decimals: Number(token.decimals ?? 0),
    tokenType: ETokenType.ERC20,
  }));

export const extractERC20TokensWithMarketData = (records: Records): TokenListEntry[] =>
  records.map(({ token }) => {
    const { symbol, name = symbol } = token;
    const id = isTavroDao(token.address_hash) ? `${name}-${symbol}` : '';
    return {
      key: name,
      symbol,
      account: token.address_hash,
      metadata: { name: TOKEN_LABEL_MAP[id] ?? name, logo: token.icon_url || TOKEN_LOGOS_URLS[id] },
      supply: { precision: Number(token.decimals ?? 0) },
      price: {
        usd: Number(token.exchange_rate) || 0,
        volume_usd_24h: Number(token.volume_24h) || 0,
        marketcap_usd: Number(token.circulating_market_cap) || 0,
        change_24hr: 0,
      },
    };
  });
