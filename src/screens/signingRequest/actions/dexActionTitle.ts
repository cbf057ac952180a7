import { fillType, orderSide, orderType } from '@libs/bridge/enums';
import type { PlainAction } from '@libs/chain-api/transactions';
import Big from 'big.js';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import type { MarketTokenRecord } from '@/store/selectors/marketTokens';
import { findSameToken } from '@/store/selectors/tokenIdentity';
import type { TranslationKey } from '@/translations/table';
import { translate } from '@/translations/translate';

const DEX_CONTRACT = 'dex';

/** The exchange's lowest and highest price. An order at one of them accepts any price. */
const MARKET_ORDER_PRICES = ['1', '9223372036854775806'];

const typeLabels: Record<number, TranslationKey> = {
  [orderType.ORDERBOOK]: 'dex.orderbook',
  [orderType.LIMIT]: 'dex.limit',
  [orderType.STOPLOSS]: 'dex.stopLoss',
  [orderType.TAKEPROFIT]: 'dex.takeProfit',
};
const sideLabels: Record<number, TranslationKey> = {
  [orderSide.BUY]: 'dex.buy',
  [orderSide.SELL]: 'dex.sell',
};
const label = (key?: TranslationKey) => (key ? translate(key) : '');

type ListedToken = Pick<MarketTokenRecord, 'symbol' | 'contract' | 'precision'>;

/**
 * Describes an action of the exchange in words. Returns undefined if that is not possible, so that
 * the fields of the action are shown instead.
 */
export function dexActionTitle(
  { account, name, data }: PlainAction,
  tokens: readonly ListedToken[],
): string | undefined {
  if (account !== DEX_CONTRACT) return undefined;
  try {
    if (name === 'placeorder') return orderTitle(data, tokens);
    if (name === 'cancelorder') {
      return translate('dex.cancelorderActionTitle', { order: toDecimal(data.order_id).toFixed() });
    }
    if (name === 'withdrawall' && typeof data.account === 'string') {
      return translate('dex.withdrawallAction', { account: data.account });
    }
  } catch {
    // A field is missing, a token is not listed, or a buy order has the price 0.
  }
  return undefined;
}

const toDecimal = (units: unknown, precision = 0) => new Big(`${units}e-${precision}`);

/**
 * Parses an extended symbol, whose `sym` has the format "4,NVX". A site could name the decimals or the contract of
 * another token, so that the order would give away a thousand times the amount in its title.
 */
function symbolInfo(extended: unknown, tokens: readonly ListedToken[]) {
  const { sym, contract } = extended as { sym: string; contract: string };
  const [, precision, symbol] = /^(\d+),([A-Z]+)$/.exec(sym) ?? [];
  const token = findSameToken(tokens, { symbol, contract });
  if (!symbol || token?.precision !== Number(precision)) throw new Error('No listed token');
  const trimMantissa = true;
  const format = (amount: Big) =>
    displayNumberAsAsset(amount.toFixed(), symbol, Number(precision), trimMantissa);
  return { symbol, precision: Number(precision), format };
}

function orderTitle(order: PlainAction['data'], tokens: readonly ListedToken[]): string {
  const bid = symbolInfo(order.bid_symbol, tokens);
  const ask = symbolInfo(order.ask_symbol, tokens);
  const type = Number(order.order_type);
  const side = Number(order.order_side);
  const isSell = side === orderSide.SELL;
  const isMarket =
    type === orderType.LIMIT &&
    Number(order.fill_type) === fillType.IOC &&
    MARKET_ORDER_PRICES.includes(String(order.price));
  // The quantity is in the token that the user gives away.
  const quantity = toDecimal(order.quantity, (isSell ? bid : ask).precision);
  const heading = `${label(isMarket ? 'dex.market' : typeLabels[type])} ${translate('dex.order')}:\n`;

  if (isMarket) {
    const sentence = isSell
      ? translate('dex.marketSell', { total: bid.format(quantity), symbol: ask.symbol })
      : translate('dex.marketBuy', { total: ask.format(quantity), symbol: bid.symbol });
    return heading + sentence;
  }
  const price = toDecimal(order.price, ask.precision);
  const trigger = toDecimal(order.trigger_price ?? 0, ask.precision);
  const values = {
    orderSide: label(sideLabels[side]),
    amount: bid.format(isSell ? quantity : quantity.div(price)),
    total: ask.format(isSell ? quantity.times(price) : quantity),
    price: price.toFixed(),
  };
  const sentence = trigger.eq(0)
    ? translate('dex.orderTitle', values)
    : translate('dex.orderTitleWithTrigger', { ...values, triggerPrice: trigger.toFixed() });
  return heading + sentence;
}
