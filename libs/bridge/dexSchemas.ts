/*
 * Defines zod schemas for the exchange's requests, for the rows it returns and for the responses
 * that wrap those rows. Request schemas also convert: helpers such as `createLimit` and
 * `textListParser` turn text from a URL into numbers or lists and fill in defaults. Row schemas
 * check without converting, so the text "5" is refused where a number is expected. Most responses
 * go through `syncedResponse`, which adds `sync`. The row constants must stay above the responses,
 * because these read them while the module loads. Parsing drops keys that a schema does not list,
 * so a new field has to be added here before callers can see it.
 */
import { z } from 'zod';
import { authorizationParser } from './chainSchemas';
import {
  booleanFlagParser,
  createLimit,
  createOffset,
  marketIdsParser,
  syncedResponse,
  textListParser,
} from './dexFields';

/**
 * One schema object is shared by many fields. That works because `optional()` returns a new schema
 * and leaves this one required. An empty string passes.
 */
const string = z.string();
/**
 * Refuses numeric text and NaN. Request fields that may come from a URL use the coercing helpers
 * instead.
 */
const number = z.number();

// Requests

export const getOhlcvParser = z.object({
  interval: string,
  from: string,
  to: string,
  symbol: string,
  limit: createLimit(500, 2000),
});

/**
 * With only an account, the result has offset 0, limit 100 and an empty list of ids. A limit of
 * "250" becomes 250, while 251 is refused.
 */
export const getOpenOrdersParser = z.object({
  account: string,
  symbol: string.optional(),
  offset: createOffset(),
  limit: createLimit(100, 250),
  ordinal_order_ids: textListParser,
});

/**
 * An absent `trx_id`, `status` or `symbol` stays undefined, whereas absent ids become an empty
 * list. The status is free text and is not compared with a list of known values.
 */
export const getOrderHistoryParser = z.object({
  account: string,
  symbol: string.optional(),
  offset: createOffset(),
  limit: createLimit(100, 250),
  ordinal_order_ids: textListParser,
  trx_id: string.optional(),
  status: string.optional(),
});

/**
 * Both ids are optional, so `{}` and a request with both ids pass. Code that reads the result
 * cannot assume that exactly one is set.
 */
export const getOrderLifecycleParser = z.object({
  order_id: string.optional(),
  ordinal_order_id: string.optional(),
});

/**
 * `step` has no default: if it is absent, it is coerced to NaN and refused. The text "0.01"
 * becomes 0.01.
 */
export const getDepthParser = z.object({
  symbol: string,
  step: z.coerce.number(),
  limit: createLimit(100, 250),
});

/**
 * The symbol is required here and there is no account. `getTradeHistoryParser` requires the
 * account and leaves the symbol optional.
 */
export const getTradesParser = z.object({
  symbol: string,
  offset: createOffset(),
  limit: createLimit(100, 250),
});

export const getTradeHistoryParser = z.object({
  account: string,
  symbol: string.optional(),
  offset: createOffset(),
  ordinal_order_ids: textListParser,
  limit: createLimit(100, 250),
});

export const getReferralTotalsParser = z.object({ referrer: string });

export const getReferralsParser = z.object({ referrer: string });

/**
 * `prefault` sends the text 'true' through the flag schema, so an absent flag ends up as the
 * boolean true. `default` would skip that conversion, as it supplies a finished output value. A
 * single market ID such as "5" becomes [5].
 */
export const getLeaderboardParser = z.object({
  market_ids: marketIdsParser,
  from: string,
  to: string,
  exclude_zero_fee: booleanFlagParser.prefault('true'),
});

export const postSubmitOrderParser = z.object({
  serialized_tx_hex: string,
  signatures: z.array(string),
});

/**
 * The members of `data` depend on the action, so they are kept unchecked. `data` itself must be an
 * object, which means that already serialised text is refused.
 */
export const postSerializeOrderParser = z.object({
  transaction: z.object({
    actions: z.array(
      z.object({
        account: string,
        name: string,
        authorization: z.array(authorizationParser),
        data: z.record(string, z.unknown()),
      }),
    ),
  }),
});

// Rows

export const ohlcvParser = z.object({
  time: number,
  open: number,
  high: number,
  low: number,
  close: number,
  volume: number,
  volume_bid: number,
  count: number,
});

/**
 * A plain object of field schemas, so that it can be spread into both order schemas below; a
 * change here affects both. The optional fields may be absent but not null.
 */
const order = {
  block_time: string,
  order_id: string,
  ordinal_order_id: string,
  market_id: number,
  quantity_init: number.optional(),
  quantity_curr: number,
  price: number,
  account_name: string,
  order_side: number,
  order_type: number,
  trigger_price: number,
  fill_type: number,
  status: string,
  filled_total: number.optional(),
  filled_amount: number.optional(),
  filled_fee: number.optional(),
};

export const openOrderParser = z.object({ ...order, created_at: string, updated_at: string });

/**
 * `seq` and `block_num` are text and need converting before they are compared: as text, "10" sorts
 * before "9".
 */
export const orderHistoryParser = z.object({
  ...order,
  block_num: string,
  quantity_change: number,
  seq: string,
  trx_id: string,
});

/**
 * Quantities and prices are text here, while `orderHistoryParser` has them as numbers. This row
 * also has a single `quantity` and no `ordinal_order_id`, so neither schema can stand in for the
 * other.
 */
export const orderLogParser = z.object({
  seq: string,
  block_num: string,
  block_time: string,
  order_id: string,
  market_id: number,
  quantity: string,
  price: string,
  account_name: string,
  order_side: number,
  order_type: number,
  trigger_price: string,
  fill_type: number,
  status: string,
  quantity_change: string,
  trx_id: string,
});

/**
 * The same row serves the bids and the asks of a depth response, so both prices must be present on
 * either side.
 */
export const depthParser = z.object({
  level: number,
  ask: number,
  bid: number,
  count: number,
});

export const dailyParser = z.object({
  market_id: number,
  symbol: string,
  open: number,
  high: number,
  low: number,
  close: number,
  volume_bid: number,
  volume_ask: number,
  change_percentage: number,
});

const tokenParser = z.object({
  code: string,
  precision: number,
  contract: string,
  multiplier: number,
});

export const marketParser = z.object({
  market_id: number,
  symbol: string,
  status_code: number,
  type: string,
  maker_fee: number,
  taker_fee: number,
  order_min: number,
  bid_token: tokenParser,
  ask_token: tokenParser,
});

/**
 * Unlike `marketParser`, this row has flat token fields and a textual `order_min`. Its times must
 * be Date objects, so a row that went through JSON no longer fits.
 */
export const dbMarketParser = z.object({
  market_id: number,
  order_min: string,
  status_code: number,
  ask_oracle_index: string,
  bid_token_c: string,
  bid_token_s: string,
  bid_token_m: string,
  ask_token_c: string,
  ask_token_s: string,
  ask_token_m: string,
  created_at: z.date(),
  updated_at: z.date(),
});

export const tradeLogParser = z.object({
  block_num: string,
  block_time: string,
  trade_id: string,
  market_id: number,
  price: string,
  bid_user: string,
  bid_user_order_id: string,
  bid_total: string,
  bid_amount: string,
  bid_fee: string,
  bid_referrer: string,
  bid_referrer_fee: string,
  ask_user: string,
  ask_user_order_id: string,
  ask_total: string,
  ask_amount: string,
  ask_fee: string,
  ask_referrer: string,
  ask_referrer_fee: string,
  order_side: number,
  trx_id: string,
});

/**
 * Has the fields of `tradeLogParser` plus an ordinal order id for each side, with the price,
 * amounts, totals and fees as numbers instead of text.
 */
export const tradeParser = z.object({
  block_num: string,
  block_time: string,
  trade_id: string,
  market_id: number,
  price: number,
  bid_user: string,
  bid_user_order_id: string,
  bid_user_ordinal_order_id: string,
  bid_total: number,
  bid_amount: number,
  bid_fee: number,
  bid_referrer: string,
  bid_referrer_fee: number,
  ask_user: string,
  ask_user_order_id: string,
  ask_user_ordinal_order_id: string,
  ask_total: number,
  ask_amount: number,
  ask_fee: number,
  ask_referrer: string,
  ask_referrer_fee: number,
  order_side: number,
  trx_id: string,
});

/**
 * `irreversible` is text, and any non-empty text counts as true in a condition, so it has to be
 * compared by value.
 */
export const syncParser = z.object({
  sourceid: number,
  block_num: string,
  block_time: string,
  irreversible: string,
  is_master: number,
  last_updated: string,
});

// Other programs import the next two names with this misspelling.
export const refferalTotalParser = z.object({
  referrer: string,
  market_id: number,
  bid_fee: number,
  bid_total: number,
  ask_fee: number,
  ask_total: number,
});

export const refferalParser = z.object({
  referred_user: string,
});

export const leaderboardParser = z.object({
  user: string,
  total: number,
});

export const marketOpenOrdersBalanceParser = z.object({
  market_id: number,
  bid_token_quantity: number,
  bid_token: string,
  ask_token_quantity: number,
  ask_token: string,
});

// Responses

export const getOhlcvResponseParser = syncedResponse({ data: z.array(ohlcvParser) });
/**
 * `count` is independent of the length of `data`; the schema does not compare them.
 */
export const getOpenOrdersResponseParser = syncedResponse({
  count: number,
  data: z.array(openOrderParser),
});
export const getOrderHistoryResponseParser = syncedResponse({
  count: number,
  data: z.array(orderHistoryParser),
});
export const getOrderLifecycleResponseParser = syncedResponse({
  data: z.array(orderHistoryParser),
});
export const getDepthResponseParser = syncedResponse({
  data: z.object({ bids: z.array(depthParser), asks: z.array(depthParser) }),
});
export const getDailyResponseParser = syncedResponse({ data: z.array(dailyParser) });
export const getMarketsResponseParser = syncedResponse({ data: z.array(marketParser) });
export const getTradesResponseParser = syncedResponse({ data: z.array(tradeParser) });
export const getTradeHistoryResponseParser = syncedResponse({
  count: number,
  data: z.array(tradeParser),
});
export const getReferralTotalsResponseParser = syncedResponse({
  data: z.array(refferalTotalParser),
});
export const getReferralsResponseParser = syncedResponse({ data: z.array(refferalParser) });
export const getLeaderboardResponseParser = syncedResponse({ data: z.array(leaderboardParser) });
export const getOpenOrdersBalancesResponseParser = syncedResponse({
  data: z.array(marketOpenOrdersBalanceParser),
});

export const postSubmitOrderResponseParser = syncedResponse({
  data: z.object({
    trx_id: string,
    block_time: string,
    orders: z.array(z.object({ ordinal_order_id: string, order_id: string, status: string })),
  }),
});

/**
 * Has no `sync`, unlike the response to a submitted order.
 */
export const postSerializeOrderResponseParser = z.object({
  data: z.object({ serialized_tx_hex: string, digest_hex: string }),
});

/**
 * The three numbers are at the top level, not under `data`.
 */
export const getSyncResponseParser = z.object({
  dbSecondsBehind: number,
  chronicleSecondsBehind: number,
  maxSecondsBehind: number,
});
