import { isObject } from '@libs/http/isObject';
import Big from 'big.js';
import { markAsFailed } from './failedNodes';
import { findFastestIndexer, isUpToDate } from './fastestIndexer';
import { parseJson, request } from './request';
import { RpcError } from './rpcError';
import { urlBuilder } from './urlBuilder';

export type IndexerQuery = Record<string, string | number | boolean | undefined>;

export interface IndexedAction {
  /** The data of a transfer also contain `amount` and `symbol`, the two parts of its quantity. */
  act: { account: string; name: string; data: Record<string, unknown> };
  trx_id: string;
  /** The time of the block in UTC, without a time zone. */
  '@timestamp': string;
  /** The same time as `@timestamp`. */
  timestamp?: string;
  block_num?: number;
}

export interface IndexedToken {
  symbol: string;
  /** The balance as the indexer writes it, with all digits. */
  amount: string;
  contract: string;
  precision: number;
}

const TOKENS_PER_PAGE = 100;

/**
 * Turns the amounts in a response into strings. The indexer writes them as numbers with up to 19 digits, and
 * parsing such a number would lose some of them. An exponent of more than two digits is no amount.
 */
const quoteAmounts = (json: string): string =>
  json.replace(
    /("amount"\s*:\s*)(-?[\d.]+(?:e[-+]?\d{1,2})?)\b/gi,
    (_, name, amount) => `${name}"${amount.includes('e') ? new Big(amount).toFixed() : amount}"`,
  );

/**
 * A client of a network's history indexers (Hyperion). Its first request chooses one of them, and all others go to the
 * same one: a list with parts from two indexers could lack rows, or repeat them.
 */
export class HistoryIndexer {
  private fastest?: ReturnType<typeof findFastestIndexer>;

  constructor(private readonly urls: readonly [string, ...string[]]) {}

  private findFastest() {
    this.fastest ??= findFastestIndexer(this.urls);
    return this.fastest;
  }

  /** Returns whether the newest actions are missing, because no indexer is up to date. */
  isOutdated = async (): Promise<boolean> => !isUpToDate(await this.findFastest());

  /** Calls the indexer's API. */
  async get<T>(path: string, query: IndexerQuery): Promise<T | undefined> {
    const url = this.urls.length > 1 ? (await this.findFastest()).url : this.urls[0];
    try {
      const response = await request(urlBuilder(url + path, undefined, query));
      const json = parseJson(quoteAmounts(response.text));
      if (!response.ok) throw new RpcError(json);
      return json as T | undefined;
    } catch (error) {
      markAsFailed(url);
      throw error;
    }
  }

  get_actions = (account: string, query: IndexerQuery) =>
    this.get<{ actions: IndexedAction[] }>('/v2/history/get_actions', { account, ...query });

  get_transaction = (id: string) =>
    this.get<{ trx_id: string; actions: IndexedAction[] }>('/v2/history/get_transaction', { id });

  get_creator = (account: string) =>
    this.get<{ account: string; creator: string }>('/v2/history/get_creator', { account });

  get_key_accounts = (public_key: string) =>
    this.get<{ account_names: string[] }>('/v2/state/get_key_accounts', { public_key });

  /** Returns all tokens of the account. */
  async get_tokens(account: string): Promise<{ tokens: IndexedToken[] }> {
    const tokens = new Map<string, IndexedToken>();
    for (let skip = 0; ; skip += TOKENS_PER_PAGE) {
      const query = { account, limit: TOKENS_PER_PAGE, skip };
      const page = await this.get<{ tokens: IndexedToken[] }>('/v2/state/get_tokens', query);
      if (!Array.isArray(page?.tokens)) throw new RpcError(page);
      const sizeBefore = tokens.size;
      for (const token of page.tokens.filter(isObject))
        tokens.set(`${token.contract} ${token.symbol}`, token);
      // An indexer that ignores `skip` returns the same page again and again.
      const isLast = page.tokens.length < TOKENS_PER_PAGE || tokens.size === sizeBefore;
      if (isLast) return { tokens: [...tokens.values()] };
    }
  }

  get_voters = (query: IndexerQuery) =>
    this.get<{ voters: IndexedVoter[] }>('/v2/state/get_voters', query);
}

export interface IndexedVoter {
  account: string;
  /** A number of up to 17 digits, or a string. */
  weight: number | string;
}
