import { readRows } from '@libs/http/rows';
import type { ChainClient } from './chainClient';

export interface TokenBalance {
  currency: string;
  /** The balance as a number, for comparisons and sorting. It can lack the last digits. */
  amount: number;
  /** The balance as a decimal string, with all digits. */
  amountText: string;
  contract: string;
  decimals: number;
}

export interface TokenSupply {
  supply: number;
  max_supply: number;
}

interface SourceBalance {
  currency: string;
  amount: string;
  contract: string;
  decimals: number | string;
}

/** The maximum that the chain allows. */
const MAX_DECIMALS = 18;

const isBalance = ({ currency, amount, contract, decimals }: SourceBalance): boolean =>
  [currency, contract].every((name) => typeof name === 'string' && name !== '') &&
  /^\d{1,19}(\.\d+)?$/.test(String(amount)) &&
  /^\d+$/.test(String(decimals)) &&
  Number(decimals) <= MAX_DECIMALS;

/**
 * Converts the rows of a service. An unreadable row is omitted, because anybody can send the account a token
 * that the service cannot describe.
 *
 * @throws if there are rows and none is readable, because the account would otherwise seem to be empty
 */
function tokenBalances(rows: SourceBalance[]): TokenBalance[] {
  const readable = readRows(rows, (row) => (isBalance(row) ? row : undefined));
  return readable.map(({ currency, amount, contract, decimals }) => ({
    currency,
    contract,
    decimals: Number(decimals),
    amount: Number(amount),
    amountText: String(amount),
  }));
}

export async function lightGetTokens(
  { lightApi }: ChainClient,
  account: string,
): Promise<TokenBalance[] | undefined> {
  try {
    if (!lightApi) throw new Error('Light API not supported');
    return tokenBalances((await lightApi.get_balances(account)).balances);
  } catch (error) {
    debug.error('lightGetTokens error', error);
    return undefined;
  }
}

export async function hyperionGetTokensForAccount(
  { createIndexer }: ChainClient,
  account: string,
): Promise<TokenBalance[] | undefined> {
  try {
    const indexer = createIndexer();
    if (!indexer) throw new Error('Hyperion API not supported');
    const { tokens } = await indexer.get_tokens(account);
    return tokenBalances(
      tokens.map((token) => ({ ...token, currency: token.symbol, decimals: token.precision })),
    );
  } catch (error) {
    debug.error('hyperionGetTokensForAccount error', error);
    return undefined;
  }
}

/** Returns all tokens of an account from the light API, or else from the indexer. */
export const readAccountTokens = async (
  client: ChainClient,
  account: string,
): Promise<TokenBalance[] | undefined> =>
  (await lightGetTokens(client, account)) ?? (await hyperionGetTokensForAccount(client, account));

/** Returns tokens like `readAccountTokens`, or an empty list if neither service responds. */
export const getAccountTokens = async (
  client: ChainClient,
  account: string,
): Promise<TokenBalance[]> => (await readAccountTokens(client, account)) ?? [];

/** Returns the account's balance of the network's own token, such as "1.0000 NVX". */
export async function getEosBalance(
  { constants, rpc }: ChainClient,
  account: string,
): Promise<string | undefined> {
  const { EOSIO_TOKEN, CORE_SYMBOL } = constants;
  const [balance] = await rpc.get_currency_balance(EOSIO_TOKEN, account, CORE_SYMBOL);
  return balance;
}

/** Returns the account's tokens of one contract, as two nodes report them. Throws if no node responds. */
export async function readTokensOfContract(
  { rpc }: ChainClient,
  contract: string,
  account: string,
): Promise<TokenBalance[]> {
  const balances = await rpc.readAgreedList((node) => node.get_currency_balance(contract, account));
  const rows = balances.map((balance) => {
    const [amount = '', currency = ''] = balance.split(' ');
    return { currency, amount, contract, decimals: amount.split('.')[1]?.length ?? 0 };
  });
  return tokenBalances(rows);
}

export async function getTokenBalance(
  { rpc }: ChainClient,
  contract: string,
  account: string,
  symbol: string,
): Promise<string | null> {
  try {
    const [balance] = await rpc.get_currency_balance(contract, account, symbol);
    return balance ?? null;
  } catch (error) {
    debug.error('getTokenBalance error', error);
    return null;
  }
}

/** Returns the number in an asset string: 12.5 for "12.5000 NVX". */
export const assetToNumber = (asset = '0'): number => Number(asset.split(' ')[0]);

export async function getTokenSupply(
  { rpc }: ChainClient,
  contract: string,
  symbol: string,
): Promise<TokenSupply> {
  try {
    const { [symbol]: stats } = await rpc.get_currency_stats(contract, symbol);
    if (!stats) throw new Error(`${contract} has no token ${symbol}`);
    return { supply: assetToNumber(stats.supply), max_supply: assetToNumber(stats.max_supply) };
  } catch (error) {
    debug.error('getTokenSupply error', error);
    return { supply: 0, max_supply: 0 };
  }
}
