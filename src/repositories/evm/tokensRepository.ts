import type { EvmWallet } from '@libs/evm/evmWallet';
import { readOr } from '@libs/http/readOr';
import { appService } from '@/services/appService';
import { convertStatToMarketToken } from '@/services/networks/evmNativeCoin';
import { isTavroDao } from '@/services/networks/tokenStubs';
import type { AccountAsset, TokenListEntry } from '@/types/assets';
import { EVM_TOKENS_PRECISIONS, type EvmChainConfig } from '@/types/chains';
import { ETokenType } from '@/types/enums';
import { BalancesMissingError } from '../balancesMissingError';
import { KeyWalletRepository } from '../keyWallet/keyWalletRepository';
import { readResponse } from '../webServices/readResponse';
import {
  extractERC20Assets,
  extractERC20TokensWithMarketData,
  fetchERC20TokenData,
} from './erc20Balances';
import { stats } from './explorerResponses';
import { networkOf } from './network';

/** Reads balances and prices in one round of parallel requests. */
export class TokensRepository extends KeyWalletRepository<EvmWallet> {
  // The last prices are kept, because after a failed request the wallet would otherwise seem worthless.
  private nativeToken?: TokenListEntry;
  /** The main token of Tavro L2. */
  private qorToken?: TokenListEntry;
  private readonly balanceRequests = new Map<string, ReturnType<typeof fetchERC20TokenData>>();

  /**
   * Reads the token balances. `getAccountAssets` and `fetchAllTokens` need them at the same time, and
   * share one request. Two would take longer: an HTTP cache starts the second only after the first has ended.
   */
  private readERC20Balances(wallet: EvmWallet) {
    const { address } = wallet;
    const request =
      this.balanceRequests.get(address) ??
      fetchERC20TokenData(wallet).finally(() => this.balanceRequests.delete(address));
    this.balanceRequests.set(address, request);
    return request;
  }

  /**
   * Returns the network's own coin from the node, followed by the tokens from the explorer. If only the
   * explorer fails, the error contains the coin, so that its balance can be shown.
   */
  async getAccountAssets(): Promise<AccountAsset[]> {
    const wallet = this.requireWallet();
    const nativeRequest = fetchNativeAsset(wallet);
    const [native, records] = await Promise.all([
      nativeRequest,
      this.readERC20Balances(wallet).catch(async (error) => {
        throw new BalancesMissingError([await nativeRequest], error);
      }),
    ]);
    return [native, ...extractERC20Assets(records)];
  }

  /** Returns the coin and the tokens of the wallet with their prices. */
  async fetchAllTokens(): Promise<TokenListEntry[]> {
    const wallet = this.requireWallet();
    const network = networkOf(wallet);
    const [records, native, qor] = await Promise.all([
      this.readERC20Balances(wallet),
      readOr(this.nativeToken, 'Fetching native token data error', () => fetchNativeToken(network)),
      readOr(this.qorToken, 'Fetching QOR token error', () => fetchQORToken(network)),
    ]);
    this.nativeToken = native;
    this.qorToken = qor;
    const tokens = extractERC20TokensWithMarketData(records).map((token) => addPrice(token, qor));
    return native ? [native, ...tokens] : tokens;
  }
}

async function fetchNativeAsset(wallet: EvmWallet): Promise<AccountAsset> {
  const { name: chain, symbol } = networkOf(wallet);
  const amount = String(await wallet.node.getBalance(wallet.address));
  const decimals = EVM_TOKENS_PRECISIONS[chain];
  return { symbol, chain, amount, decimals, tokenType: ETokenType.Native };
}

async function fetchNativeToken({ apiUrl, name }: EvmChainConfig): Promise<TokenListEntry> {
  return convertStatToMarketToken(await readResponse(`${apiUrl}/stats`, () => stats), name);
}

/**
 * Returns the main token of Tavro L2 as Norvix lists it, because the explorer of Tavro L2 has no price for
 * it. On the test network it is free, and has none.
 */
async function fetchQORToken({ name }: EvmChainConfig): Promise<TokenListEntry | undefined> {
  if (name !== 'tavrol2') return undefined;
  const url = appService.constants.SOVEK_QOR_TOKEN_URL;
  return (await readResponse(url, ({ tokenList }) => tokenList))[0];
}

/** Gives the own token of Tavro L2 its price on Norvix, unless it already has one. */
function addPrice(token: TokenListEntry, norvixToken?: TokenListEntry): TokenListEntry {
  if (!norvixToken || !isTavroDao(token.account) || token.price.usd !== 0) return token;
  return { ...token, price: { ...token.price, usd: norvixToken.price.usd } };
}
