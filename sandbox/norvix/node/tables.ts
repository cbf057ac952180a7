/*
 * Answers the table queries of a node: rows of one table, scopes of a contract's tables, and token
 * balances and statistics. Names, numbers and symbols are all turned into bigint keys first, so
 * that bounds and sorting work alike for each of them. `getTableRows` and `getTableByScope` then
 * filter, reverse and cut in that order, and report the first entry left out so that a client can
 * ask for the next page.
 */
import { Serializer } from '@wharfkit/antelope';
import { parseAmount } from '../amounts';
import type { Chain } from '../chain';
import { accounts, stat } from '../contracts/token';
import { ChainError } from '../errors';
import { keyToName, nameToKey, parseKey } from '../names';
import type { AnyTable } from '../table';
import type { NodeRequest } from './nodeRequest';

/**
 * The highest 128-bit key, which leaves the range open at the top even for an index with i128
 * keys.
 */
const MAX_KEY = (1n << 128n) - 1n;
/** The most rows in one response, whatever the request's limit. */
const MAX_ROWS = 1000;
/**
 * The place of a word is its index number, so "secondary" is 2. The empty string fills place 0.
 */
const INDEX_POSITIONS = ['', 'primary', 'secondary', 'tertiary', 'fourth', 'fifth', 'sixth'];

/**
 * A missing contract and a missing table give the same error.
 */
export function findTable(chain: Chain<string>, code: string, name: string): AnyTable {
  const table = chain.contract(code)?.tables.find((table) => table.name === name);
  if (table) return table;
  const message = `Table ${name} is not specified in the ABI`;
  throw new ChainError('contract_table_query_exception', message);
}

/** Converts the booleans of a row to 0 and 1, as nodes do. */
export const withNumericBooleans = (row: object): object =>
  Object.fromEntries(
    Object.entries(row).map(([name, value]) => [
      name,
      typeof value === 'boolean' ? Number(value) : value,
    ]),
  );

export function getTableRows(chain: Chain<string>, request: NodeRequest) {
  const code = request.string('code');
  const scope = request.string('scope');
  const table = findTable(chain, code, request.string('table'));
  // With the key type `name`, a text of digits is read as a name too. Without a key type,
  // `parseKey` decides from the text alone.
  const bound = (name: string, fallback: bigint) => {
    const text = request.string(name);
    if (text === '') return fallback;
    if (request.string('key_type') === 'i128') return BigInt(text);
    return request.string('key_type') === 'name' ? nameToKey(text) : parseKey(text);
  };
  const lower = bound('lower_bound', 0n);
  const upper = bound('upper_bound', MAX_KEY);

  // Index 1 sorts by the row's own key, and every other index by a key that is computed from the row.
  const position = request.string('index_position');
  // "2" and "secondary" both give 2. A missing or unknown position gives 0 or -1 from `indexOf`,
  // which is raised to 1.
  const index = Number(position) || Math.max(1, INDEX_POSITIONS.indexOf(position));
  // The list holds only the further indexes, so index 2 is at place 0. For index 1 the lookup
  // gives undefined, and the row keeps its own key.
  const indexKey = table.indexes?.[index - 2];
  if (index > 1 && !indexKey) return { rows: [], more: false, next_key: '' };
  const found = chain
    .entries(code, table, scope)
    .map((entry) => ({ ...entry, key: indexKey ? indexKey(entry.row as never) : entry.key }))
    .filter(({ key }) => key >= lower && key <= upper)
    .sort((a, b) => (a.key < b.key ? -1 : a.key > b.key ? 1 : 0));
  // This must come before the limit, so that a reversed query returns the highest keys. `next_key`
  // is then the next lower key and belongs in `upper_bound`.
  if (request.body.reverse) found.reverse();

  const limit = Number(request.body.limit ?? 10);
  const rows = found.slice(0, limit < 0 ? MAX_ROWS : Math.min(limit, MAX_ROWS));
  // Undefined when all the rows fit, so `more` is then false and `next_key` empty.
  const next = found[rows.length];
  const abi = chain.contract(code)?.abi;
  return {
    rows: rows.map(({ row, payer }) => {
      const data = request.body.json
        ? withNumericBooleans(row as object)
        : String(Serializer.encode({ object: row, type: table.row.name, abi }));
      return request.body.show_payer ? { data, payer } : data;
    }),
    more: next !== undefined,
    next_key: next ? String(next.key) : '',
  };
}

export function getTableByScope(chain: Chain, request: NodeRequest) {
  const code = request.string('code');
  const name = request.string('table');
  // Unlike `getTableRows`, this gives an empty list for an unknown contract or table.
  const tables = chain.contract(code)?.tables ?? [];
  const lower = parseKey(request.string('lower_bound'));
  const upper = request.string('upper_bound') ? parseKey(request.string('upper_bound')) : MAX_KEY;
  const found = tables
    .filter((table) => name === '' || table.name === name)
    .flatMap((table) =>
      chain.storage.scopes(code, table.name).map((entry) => ({ ...entry, table: table.name })),
    )
    .filter(({ scope }) => scope >= lower && scope <= upper);
  if (request.body.reverse) found.reverse();
  const limit = Number(request.body.limit ?? 10);
  // With a limit of 10 this is the eleventh entry, whose scope goes into `more`. A negative limit
  // returns everything, and `MAX_ROWS` does not apply here.
  const next = limit < 0 ? undefined : found[limit];
  return {
    rows: (limit < 0 ? found : found.slice(0, limit)).map(({ scope, table, count }) => ({
      code,
      scope: keyToName(scope),
      table,
      payer: code,
      count,
    })),
    more: next ? keyToName(next.scope) : '',
  };
}

export function getCurrencyBalance(chain: Chain, request: NodeRequest): string[] {
  const code = request.string('code');
  // Called only for its error: a contract without this table is refused, where the query below
  // would have nothing to report.
  findTable(chain, code, accounts.name);
  const symbol = request.string('symbol');
  return chain
    .rows(code, accounts, request.string('account'))
    .map(({ balance }) => balance)
    .filter((balance) => symbol === '' || parseAmount(balance).symbol === symbol.toUpperCase());
}

export function getCurrencyStats(chain: Chain, request: NodeRequest) {
  const code = request.string('code');
  findTable(chain, code, stat.name);
  const symbol = request.string('symbol').toUpperCase();
  // The result is keyed by symbol, as in `{ NVX: row }`, and is an empty object if the symbol has
  // no row.
  return Object.fromEntries(chain.rows(code, stat, symbol).map((row) => [symbol, row]));
}
