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

const text = z.string();
const number = z.number();

// Requests

export const getOhlcvParser = z.object({
  interval: text,
  from: text,
  to: text,
  symbol: text,
  limit: createLimit(500, 2000),
});

export const getOpenOrdersParser = z.object({
  account: text,
  symbol: text.optional(),
  offset: createOffset(),
  limit: createLimit(100, 250),
  ordinal_order_ids: textListParser,
});

export const getOrderHistoryParser = z.object({
  account: text,
  symbol: text.optional(),
  offset: createOffset(),
  limit: createLimit(100, 250),
  ordinal_order_ids: textListParser,
  trx_id: text.optional(),
  status: text.optional(),
});

export const getOrderLifecycleParser = z.object({
  order_id: text.optional(),
  ordinal_order_id: text.optional(),
});

export const getDepthParser = z.object({
  symbol: text,
  step: z.coerce.number(),
  limit: createLimit(100, 250),
});

export const getTradesParser = z.object({
  symbol: text,
  offset: createOffset(),
  limit: createLimit(100, 250),
});

export const getTradeHistoryParser = z.object({
  account: text,
  symbol: text.optional(),
  offset: createOffset(),
  ordinal_order_ids: textListParser,
  limit: createLimit(100, 250),
});

export const getReferralTotalsParser = z.object({ referrer: text });

export const getReferralsParser = z.object({ referrer: text });

export const getLeaderboardParser = z.object({
  market_ids: marketIdsParser,
  from: text,
  to: text,
  exclude_zero_fee: booleanFlagParser.prefault('true'),
});

export const postSubmitOrderParser = z.object({
  serialized_tx_hex: text,
  signatures: z.array(text),
});

export const postSerializeOrderParser = z.object({
  transaction: z.object({
    actions: z.array(
      z.object({
        account: text,
        name: text,
        authorization: z.array(authorizationParser),
        data: z.record(text, z.unknown()),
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

const order = {
  block_time: text,
  order_id: text,
  ordinal_order_id: text,
  market_id: number,
  quantity_init: number.optional(),
  quantity_curr: number,
  price: number,
  account_name: text,
  order_side: number,
  order_type: number,
  trigger_price: number,
  fill_type: number,
  status: text,
  filled_total: number.optional(),
  filled_amount: number.optional(),
  filled_fee: number.optional(),
};

export const openOrderParser = z.object({ ...order, created_at: text, updated_at: text });

export const orderHistoryParser = z.object({
  ...order,
  block_num: text,
  quantity_change: number,
  seq: text,
  trx_id: text,
});

export const orderLogParser = z.object({
  seq: text,
  block_num: text,
  block_time: text,
  order_id: text,
  market_id: number,
  quantity: text,
  price: text,
  account_name: text,
  order_side: number,
  order_type: number,
  trigger_price: text,
  fill_type: number,
  status: text,
  quantity_change: text,
  trx_id: text,
});

export const depthParser = z.object({
  level: number,
  ask: number,
  bid: number,
  count: number,
});

export const dailyParser = z.object({
  market_id: number,
  symbol: text,
  open: number,
  high: number,
  low: number,
  close: number,
  volume_bid: number,
  volume_ask: number,
  change_percentage: number,
});

const tokenParser = z.object({ code: text, precision: number, contract: text, multiplier: number });

export const marketParser = z.object({
  market_id: number,
  symbol: text,
  status_code: number,
  type: text,
  maker_fee: number,
  taker_fee: number,
  order_min: number,
  bid_token: tokenParser,
  ask_token: tokenParser,
});

export const dbMarketParser = z.object({
  market_id: number,
  order_min: text,
  status_code: number,
  ask_oracle_index: text,
  bid_token_c: text,
  bid_token_s: text,
  bid_token_m: text,
  ask_token_c: text,
  ask_token_s: text,
  ask_token_m: text,
  created_at: z.date(),
  updated_at: z.date(),
});

export const tradeLogParser = z.object({
  block_num: text,
  block_time: text,
  trade_id: text,
  market_id: number,
  price: text,
  bid_user: text,
  bid_user_order_id: text,
  bid_total: text,
  bid_amount: text,
  bid_fee: text,
  bid_referrer: text,
  bid_referrer_fee: text,
  ask_user: text,
  ask_user_order_id: text,
  ask_total: text,
  ask_amount: text,
  ask_fee: text,
  ask_referrer: text,
  ask_referrer_fee: text,
  order_side: number,
  trx_id: text,
});

export const tradeParser = z.object({
  block_num: text,
  block_time: text,
  trade_id: text,
  market_id: number,
  price: number,
  bid_user: text,
  bid_user_order_id: text,
  bid_user_ordinal_order_id: text,
  bid_total: number,
  bid_amount: number,
  bid_fee: number,
  bid_referrer: text,
  bid_referrer_fee: number,
  ask_user: text,
  ask_user_order_id: text,
  ask_user_ordinal_order_id: text,
  ask_total: number,
  ask_amount: number,
  ask_fee: number,
  ask_referrer: text,
  ask_referrer_fee: number,
  order_side: number,
  trx_id: text,
});

export const syncParser = z.object({
  sourceid: number,
  block_num: text,
  block_time: text,
  irreversible: text,
  is_master: number,
  last_updated: text,
});

export const refferalTotalParser = z.object({
  referrer: text,
  market_id: number,
  bid_fee: number,
  bid_total: number,
  ask_fee: number,
  ask_total: number,
});

export const refferalParser = z.object({
  referred_user: text,
});

export const leaderboardParser = z.object({
  user: text,
  total: number,
});

export const marketOpenOrdersBalanceParser = z.object({
  market_id: number,
  bid_token_quantity: number,
  bid_token: text,
  ask_token_quantity: number,
  ask_token: text,
});

// Responses

export const getOhlcvResponseParser = syncedResponse({ data: z.array(ohlcvParser) });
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
    trx_id: text,
    block_time: text,
    orders: z.array(z.object({ ordinal_order_id: text, order_id: text, status: text })),
  }),
});

export const postSerializeOrderResponseParser = z.object({
  data: z.object({ serialized_tx_hex: text, digest_hex: text }),
});

export const getSyncResponseParser = z.object({
  dbSecondsBehind: number,
  chronicleSecondsBehind: number,
  maxSecondsBehind: number,
});
