import { getEosBalance, readAccountTokens } from '@libs/chain-api/balances';
import { readOr } from '@libs/http/readOr';
import { numberToBN } from '@libs/tavro-client/kit/amounts';
import {
  NORVIX_MAINNET_TOKENS_URL,
  NORVIX_TESTNET_TOKENS_URL,
} from '@/services/networks/endpoints';
import type { AccountAsset, TokenListEntry } from '@/types/assets';
import { NORVIX_MAINNET_CHAIN_NAME } from '@/types/chains';
import { fetchTokens } from '../exchangeData';
import { RepositoryNorvix } from './repositoryNorvix';

export class TokensRepository extends RepositoryNorvix {
  /**
   * Returns the account's balances. That of the network's own token comes from the nodes, because a service that
   * reports none would keep the user from paying.
   *
   * @throws if no service responds, because money must not seem to be gone
   */
  async getAccountAssets(account = ''): Promise<AccountAsset[]> {
    const [balances, own] = await Promise.all([
      readAccountTokens(this.chainClient, account),
      readOr(undefined, 'The nodes report no balance', () => this.readOwnAsset(account)),
    ]);
    if (!balances) throw new Error('The balances of the account cannot be read');
    const assets = balances.map(({ currency: symbol, amountText, contract, decimals }) => {
      const amount = numberToBN(amountText, decimals).toString();
      return { symbol, amount, contract, decimals };
    });
    if (!own) return assets;
    const isOwn = ({ symbol, contract }: AccountAsset) =>
      symbol === own.symbol && contract === own.contract;
    return [own, ...assets.filter((asset) => !isOwn(asset))];
  }

  private async readOwnAsset(account: string): Promise<AccountAsset | undefined> {
    const balance = await getEosBalance(this.chainClient, account);
    if (!balance) return undefined;
    const { CORE_SYMBOL: symbol, CORE_PRECISION: decimals, EOSIO_TOKEN: contract } = this.constants;
    const amount = numberToBN(balance.replace(` ${symbol}`, ''), decimals).toString();
    return { symbol, amount, contract, decimals };
  }

  fetchAllTokens(): Promise<TokenListEntry[]> {
    const isMainnet = this.constants.CHAIN === NORVIX_MAINNET_CHAIN_NAME;
    return fetchTokens(isMainnet ? NORVIX_MAINNET_TOKENS_URL : NORVIX_TESTNET_TOKENS_URL);
  }
}
