import { readAccountTokens } from '@libs/chain-api/balances';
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
   * Returns the account's balances.
   *
   * @throws if no source responds, because money must not seem to be gone
   */
  async getAccountAssets(account = ''): Promise<AccountAsset[]> {
    const balances = await readAccountTokens(this.chainClient, account);
    if (!balances) throw new Error('The balances of the account cannot be read');
    return balances.map(({ currency: symbol, amountText, contract, decimals }) => {
      const amount = numberToBN(amountText, decimals).toString();
      return { symbol, amount, contract, decimals };
    });
  }

  fetchAllTokens(): Promise<TokenListEntry[]> {
    const isMainnet = this.constants.CHAIN === NORVIX_MAINNET_CHAIN_NAME;
    return fetchTokens(isMainnet ? NORVIX_MAINNET_TOKENS_URL : NORVIX_TESTNET_TOKENS_URL);
  }
}
