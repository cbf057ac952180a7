import { readAccountTokens, readTokensOfContract } from '@libs/chain-api/balances';
import { readOr } from '@libs/http/readOr';
import { numberToBN } from '@libs/tavro-client/kit/amounts';
import {
  NORVIX_MAINNET_TOKENS_URL,
  NORVIX_TESTNET_TOKENS_URL,
} from '@/services/networks/endpoints';
import { type AccountAsset, NO_PRICE, type TokenListEntry } from '@/types/assets';
import { NORVIX_MAINNET_CHAIN_NAME } from '@/types/chains';
import { EContracts } from '@/types/tokenLists';
import { BalancesMissingError } from '../balancesMissingError';
import { fetchTokens } from '../exchangeData';
import { RepositoryNorvix } from './repositoryNorvix';

/** The contracts of the network's own token and of the coins from the bridge, which hold most of the savings. */
const MAIN_CONTRACTS: readonly string[] = [EContracts.EOSIO, EContracts.XTOKENS];

export class TokensRepository extends RepositoryNorvix {
  /**
   * Returns the account's balances. Those of the main contracts come from the nodes, because a service that
   * reports none would keep the user from paying.
   *
   * @throws if no service responds, because money must not seem to be gone. If only the nodes respond, the error contains
   * the balances of the main contracts, so that the user can still pay.
   */
  async getAccountAssets(account = ''): Promise<AccountAsset[]> {
    const readFromNodes = (contract: string) =>
      readOr(undefined, `No node reports the balances in ${contract}`, () =>
        readTokensOfContract(this.chainClient, contract, account),
      );
    const [listed, fromNodes] = await Promise.all([
      readAccountTokens(this.chainClient, account),
      Promise.all(MAIN_CONTRACTS.map(readFromNodes)),
    ]);
    const rows = listed ?? [];
    const main = MAIN_CONTRACTS.flatMap(
      (name, i) => fromNodes[i] ?? rows.filter(({ contract }) => contract === name),
    );
    const others = rows.filter(({ contract }) => !MAIN_CONTRACTS.includes(contract));
    const assets = [...main, ...others].map((balance) => {
      const { currency: symbol, amountText, contract, decimals } = balance;
      return { symbol, amount: numberToBN(amountText, decimals).toString(), contract, decimals };
    });
    if (listed) return assets;
    const failure = new Error('The balances of the account cannot be read');
    throw assets.length > 0 ? new BalancesMissingError(assets, failure) : failure;
  }

  /** On the test network tokens have no price: with its free coins a buyer could otherwise seem to pay. */
  async fetchAllTokens(): Promise<TokenListEntry[]> {
    if (this.constants.CHAIN === NORVIX_MAINNET_CHAIN_NAME) {
      return fetchTokens(NORVIX_MAINNET_TOKENS_URL);
    }
    const tokens = await fetchTokens(NORVIX_TESTNET_TOKENS_URL);
    return tokens.map((token) => ({ ...token, price: NO_PRICE }));
  }
}
