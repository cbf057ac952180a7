/*
 * Imitates the REST API of a block explorer on top of a sandbox node. A request for an address
 * first passes the checks of `withValidParameters`. Its handler then reads the indexed
 * transactions or the token balances from the node, filters them, and converts them to the
 * explorer's format. Nothing is stored here, so each response reflects the node's state at that
 * moment. Prices come from the world of the request.
 */
import { toChecksumAddress } from '@libs/evm/address';
import { type EvmChainName, TAVRO_L2_CHAINS } from '@/types/chains';
import { evmNetworks } from '@/types/evmNetworks';
import { Reply } from '../reply';
import type { Service, ServiceRequest } from '../service';
import { LISTED_TOKENS } from '../services/prices';
import { originOf, routes } from '../services/routes';
import { evmAddresses } from './addresses';
import { type IndexedTransaction, readTransactions, tokenBalance } from './blockIndex';
import { evmNode } from './networks';
import { type EvmToken, evmTokens } from './tokens';

const PAGE_SIZE = 50;
const tokens = Object.values<EvmToken>(evmTokens);

/**
 * The node writes addresses in lower case and others have checksum capitals, so case must not
 * matter. Two nulls would be equal, but each call here passes at least one real address, so a
 * contract creation, whose `to` is null, does not match as a recipient.
 */
const isSame = (a: string | null, b: string | null) => a?.toLowerCase() === b?.toLowerCase();
const addressItem = (address: string) => ({ hash: toChecksumAddress(address), name: null });
/** Returns the time of a transaction's block with microseconds, as the explorer writes it. */
const timestampOf = ({ mined }: IndexedTransaction) =>
  mined ? mined.time.toISOString().replace('Z', '000Z') : null;

/**
 * With 51 items the list has 50 and there are parameters for a next page. With exactly 50 they are
 * null.
 */
const page = <Item>(items: Item[]) => ({
  items: items.slice(0, PAGE_SIZE),
  next_page_params: items.length > PAGE_SIZE ? { items_count: PAGE_SIZE } : null,
});

const invalid = (pointer: string, detail: string) =>
  new Reply(422, { errors: [{ title: 'Invalid value', source: { pointer }, detail }] });

/**
 * A pending transaction has no status yet, which differs from a failed one.
 */
function outcomeOf({ mined }: IndexedTransaction) {
  if (!mined) return { status: null, result: 'pending' };
  return mined.isOk ? { status: 'ok', result: 'success' } : { status: 'error', result: 'Reverted' };
}

function transactionItem(transaction: IndexedTransaction) {
  const { hash, from, to, value, input, nonce, type, gas, mined, transfers } = transaction;
  // Several kinds can apply at once. A token payment without coins is both a contract call and a
  // token transfer, while a plain payment is only a coin transfer.
  const kinds = {
    coin_transfer: BigInt(value) > 0n,
    contract_call: to !== null && input !== '0x',
    contract_creation: to === null,
    token_transfer: transfers.length > 0,
  };
  // The node's hexadecimal numbers become decimal: a gas limit of 0x5208 is written as "21000".
  // Amounts are strings because wei can exceed what a number holds exactly. The fee is the gas
  // used times the price paid: 21000 gas at 10 gwei cost "210000000000000" wei. What only a block
  // can tell is null while the transaction is pending.
  return {
    hash,
    from: addressItem(from),
    to: to && addressItem(to),
    value: String(BigInt(value)),
    raw_input: input,
    nonce: Number(nonce),
    type: Number(type),
    ...outcomeOf(transaction),
    timestamp: timestampOf(transaction),
    block_number: mined?.block ?? null,
    gas_limit: String(BigInt(gas)),
    gas_used: mined ? String(mined.gasUsed) : null,
    fee: mined ? { type: 'actual', value: String(mined.gasUsed * mined.gasPrice) } : null,
    transaction_types: Object.entries(kinds).flatMap(([kind, applies]) => (applies ? kind : [])),
  };
}

/** Formats a token. The values in US dollars are strings, and null if the token has no price. */
function tokenItem(token: EvmToken, request: ServiceRequest) {
  const { address, name, symbol, decimals, pricedAs = '' } = token;
  const usd = request.world.prices.usd('xtokens', pricedAs);
  const dollars = (amount: number) => (usd === undefined ? null : String(usd * amount));
  return {
    address,
    address_hash: address,
    name,
    symbol,
    decimals: String(decimals),
    type: 'ERC-20',
    exchange_rate: dollars(1),
    circulating_market_cap: dollars(1e6),
    volume_24h: dollars(25_000),
    icon_url: usd === undefined ? null : `${originOf(request)}/images/tokens/evm/${pricedAs}.svg`,
  };
}

/** Tokens of the kind that strangers send to real accounts. The explorer knows little about them. */
const AIRDROPS = [
  {
    token: {
      address_hash: evmAddresses.vault,
      name: 'NameWrapper',
      type: 'ERC-1155',
      symbol: null,
      decimals: null,
      exchange_rate: null,
      icon_url: null,
    },
    token_id: '1',
    token_instance: null,
    value: '1',
  },
  { token: null, token_id: null, token_instance: null, value: '1' },
];

/** Creates the REST API of a network's block explorer. It reads the blocks of the network's node. */
export function explorerApi(network: EvmChainName): Service['handle'] {
  type Handler = (request: ServiceRequest, address: string) => unknown;
  const transactionsOf = async ({ world }: ServiceRequest) =>
    readTransactions(await evmNode(world, network));
  /** Tavro L2 has an older explorer, which knows an address only after its first transaction. */
  const isKnown = async (request: ServiceRequest, address: string) =>
    !TAVRO_L2_CHAINS.includes(network) ||
    (await transactionsOf(request)).some(({ from, to, transfers }) =>
      [from, to, ...transfers.map((transfer) => transfer.to)].some((each) => isSame(each, address)),
    );
  // Wraps a handler so that it runs only for a well-formed address, a valid filter and an address
  // that the explorer knows. The format is checked first, so a malformed address gets the status
  // 422 even on Tavro L2, where an unknown one gets 404. A missing filter is null and allowed.
  const withValidParameters =
    (handle: Handler): Handler =>
    async (request, address) => {
      if (!/^0x[0-9a-f]{40}$/i.test(address)) return invalid('/address_hash', 'Invalid format');
      const filter = request.query.get('filter');
      if (!['to', 'from', null].includes(filter))
        return invalid('/filter', 'Invalid value for enum');
      if (!(await isKnown(request, address))) return new Reply(404, { message: 'Not found' });
      return handle(request, address);
    };
  // The parameter `filter` limits a list to what the address has sent ("from") or received ("to").
  const involves =
    ({ query }: ServiceRequest, address: string) =>
    ({ from, to }: { from: string; to: string | null }) =>
      (query.get('filter') !== 'to' && isSame(from, address)) ||
      (query.get('filter') !== 'from' && isSame(to, address));

  return routes({
    'GET /api/v2/stats': (request) => {
      const usd = request.world.prices.usd('xtokens', 'XETH') ?? 0;
      const { change } = LISTED_TOKENS.find(({ symbol }) => symbol === 'XETH') ?? {};
      // The coins of test networks have no price.
      const hasMarket = !evmNetworks[network].isTest;
      // On a test network the price is null, but the market cap is the string "0".
      return {
        coin_image: `${originOf(request)}/images/logos/eth.png`,
        coin_price: hasMarket ? String(usd) : null,
        coin_price_change_percentage: hasMarket ? change : null,
        market_cap: String(hasMarket ? usd * 120e6 : 0),
      };
    },

    'GET /api/v2/addresses/*/transactions': withValidParameters(async (request, address) =>
      page((await transactionsOf(request)).filter(involves(request, address)).map(transactionItem)),
    ),

    'GET /api/v2/addresses/*/token-transfers': withValidParameters(async (request, address) => {
      const wanted = request.query.get('token');
      // The filter applies to the parties of each transfer, not to those of the transaction, whose
      // recipient is usually the token contract. One transaction can give several items, or none.
      const items = (await transactionsOf(request)).flatMap((transaction) =>
        transaction.transfers.filter(involves(request, address)).flatMap((transfer) => {
          // This `address` is the token's and hides the wallet's address inside the callback.
          // Transfers of contracts that are not in `evmTokens` are left out, since their name and
          // decimals are unknown here.
          const token = tokens.find(({ address }) => isSame(address, transfer.token));
          if (!token || (wanted && !isSame(wanted, token.address))) return [];
          return {
            from: addressItem(transfer.from),
            to: addressItem(transfer.to),
            type: 'token_transfer',
            transaction_hash: transaction.hash,
            timestamp: timestampOf(transaction),
            block_number: transaction.mined?.block,
            log_index: transfer.logIndex,
            token: tokenItem(token, request),
            total: { decimals: String(token.decimals), value: String(transfer.value) },
          };
        }),
      );
      return page(items);
    }),

    'GET /api/v2/addresses/*/token-balances': withValidParameters(async (request, address) => {
      const node = await evmNode(request.world, network);
      // Every known token is asked for its balance by a contract call, so this list does not
      // depend on the indexed transfers.
      const balances = await Promise.all(
        tokens.map(async (token) => ({
          token: tokenItem(token, request),
          token_id: null,
          token_instance: null,
          value: String(await tokenBalance(node, token.address, address)),
        })),
      );
      // The balances are already strings here, so zero is compared as '0'.
      const held = balances.filter(({ value }) => value !== '0');
      // The airdrops exist only in this response: no contract call or transfer stands behind them.
      // They let clients meet entries whose token is null or has no decimals.
      return isSame(address, evmAddresses.alice) ? [...held, ...AIRDROPS] : held;
    }),
  });
}
