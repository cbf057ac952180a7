import { displayNumberAsAsset } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { time, utcTimestampToDate } from '@/lib/time';
import { appService } from '@/services/appService';

export const displayQuantityAsAsset = (
  quantity = '0',
  decimals = 0,
  { symbol = '' }: { symbol?: string },
): string => {
  const amount = new NumberConverter(quantity, decimals).asBig;
  return displayNumberAsAsset(amount, symbol, appService.constants.TOKEN_PRECISION, true);
};

export const countQuantityInCurrentCurrency = (
  { price = 0 }: { price?: number },
  currency: string,
  quantity = '0',
  decimals = appService.constants.TOKEN_PRECISION,
): string =>
  displayInCurrency(new NumberConverter(quantity, decimals).asBig.times(price), currency);

/** Returns when unstaked tokens can be collected. `requestTime` is a UTC time from the chain. */
export const getExpectedRefundTime = (requestTime: string, delayMs: number): string =>
  time(utcTimestampToDate(requestTime).getTime() + delayMs).format();
