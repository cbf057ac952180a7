import type { EvmWallet } from '@libs/evm/evmWallet';
import { readOr } from '@libs/http/readOr';
import { appService } from '@/services/appService';
import { isTavroL2Chain } from '@/services/networks/chainFamilies';
import { convertStatToMarketToken } from '@/services/networks/evmNativeCoin';
import type { AccountAsset, TokenListEntry } from '@/types/assets';
import { EVM_TOKENS_PRECISIONS } from '@/types/chains';
import { ETokenType } from '@/types/enums';
import { KeyWalletRepository } from '../keyWallet/keyWalletRepository';
import { TokensMissingError } from '../tokensMissingError';
import { readResponse } from '../webServices/readResponse';
import {
  extractERC20Assets,
  extractERC20TokensWithMarketData,
  fetchERC20TokenData,
} from './erc20Balances';
import { stats } from './explorerResponses';
import { currentNetwork } from './network';

/** Reads balances and prices in one round of parallel requests. */
export class TokensRepository extends KeyWalletRepository<EvmWallet> {
  // The last prices are kept, so that the wallet does not seem worthless after a failed request.
  private nativeToken?: TokenListEntry;
  private qorToken?: TokenListEntry;
  private readonly running = new Map<string, ReturnType<typeof fetchERC20TokenData>>();

  /**
   * Shares one request between both lists, which need it at the same time. An HTTP cache would send the
   * second request after the first.
   */
  private readERC20Balances(address: string) {
    const request =
      this.running.get(address) ??
      fetchERC20TokenData(address).finally(() => this.running.delete(address));
    this.running.set(address, request);
    return request;
  }

  /** Returns the network's own coin from the node, and then the tokens from the explorer. */
  async getAccountAssets(): Promise<AccountAsset[]> {
    const wallet = this.requireWallet();
    const reading = fetchNativeAsset(wallet);
    const [native, records] = await Promise.all([
      reading,
      this.readERC20Balances(wallet.address).catch(async (error) => {
        throw new TokensMissingError(await reading, error);
      }),
    ]);
    return [native, ...extractERC20Assets(records)];
  }

  /** Returns the coin and the tokens of the wallet with their prices. */
  async fetchAllTokens(): Promise<TokenListEntry[]> {
    const [records, native, qor] = await Promise.all([
      this.readERC20Balances(this.requireWallet().address),
      readOr(this.nativeToken, 'Fetching native token data error', fetchNativeToken),
      readOr(this.qorToken, 'Fetching QOR token error', fetchQORToken),
    ]);
    [this.nativeToken, this.qorToken] = [native, qor];
    const tokens = extractERC20TokensWithMarketData(records).map((token) => priceAs(qor, token));
    return native ? [native, ...tokens] : tokens;
  }
}

async function fetchNativeAsset({ node, address }: EvmWallet): Promise<AccountAsset> {
  const { name: chain, symbol } = currentNetwork();
  const amount = String(await node.getBalance(address));
  const decimals = EVM_TOKENS_PRECISIONS[chain];
  return { symbol, chain, amount, decimals, tokenType: ETokenType.Native };
}

async function fetchNativeToken(): Promise<TokenListEntry> {
  const { apiUrl, name } = currentNetwork();
  return convertStatToMarketToken(await readResponse(`${apiUrl}/stats`, () => stats), name);
}

/** Returns the network's own token from Norvix, with its price, which the explorer of Tavro L2 lacks. */
async function fetchQORToken(): Promise<TokenListEntry | undefined> {
  if (!isTavroL2Chain(currentNetwork().name)) return undefined;
  const url = appService.constants.SOVEK_QOR_TOKEN_URL;
  return (await readResponse(url, ({ tokenList }) => tokenList))[0];
}

const priceAs = (twin: TokenListEntry | undefined, token: TokenListEntry): TokenListEntry =>
  twin && token.metadata.name === twin.metadata.name && token.price.usd === 0
    ? { ...token, price: { ...token.price, usd: twin.price.usd } }
    : token;
