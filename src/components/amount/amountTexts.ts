/*
 * Turns amounts of the active asset into display strings, reading the token, the prices and the
 * currency from the store. One hook pairs a typed amount with its counterpart in the other unit.
 * The other writes the amount, fee and total of a payment, and adds the worth of the fee and the
 * total while prices are available. In both, a contract's symbol takes precedence over the listed
 * one.
 */
import Big from 'big.js';
import { getNumberOfDecimalPlaces, getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { decimalsOfMoney, displayNumberAsAsset, toNumbro } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { truncateDecimalDigits } from '@/lib/numbers/typedAmount';
import { CURRENCY_DECIMAL_PLACES, TOKEN_DECIMAL_PLACES } from '@/lib/numbers/values';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { isErc20, nativeAssetWithMarketInfoSelector } from '@/store/selectors/nativeAsset';
import { currentCurrencyInfoSelector } from '@/store/selectors/settings';

// These hooks format amounts of the active asset while they are entered and confirmed.

/** The unit in which an amount is typed: the token or the user's currency. */
export const ESendingAmountInputTypes = { TOKEN: 'TOKEN', FIAT: 'FIAT' } as const;
export type ESendingAmountInputTypes = keyof typeof ESendingAmountInputTypes;

const APPROXIMATELY_EQUAL_SYMBOL = '≈';

export function useAmountFormatter(
  amount: string,
  precision: number,
  amountInputType: ESendingAmountInputTypes,
  trimMantissa = false,
  contractSymbol?: string,
) {
  const { symbol: listedSymbol, price } = useSelector(activeAssetTokenSelector);
  const symbol = contractSymbol ?? listedSymbol;
  const { name: currency, symbol: currencySymbol = '' } = useSelector(currentCurrencyInfoSelector);
  const hasPrices = useSelector(hasPricesSelector);
  const typedAmount = truncateDecimalDigits(amount, precision, trimMantissa);
  // The conversions use this full amount, while `typedAmount` is cut for display only. Big throws
  // on text that is not a number, such as an empty string, so `amount` must be numeric.
  const value = new Big(amount);

  if (amountInputType === ESendingAmountInputTypes.FIAT) {
    // Big throws when dividing by zero, so a missing or zero price gives 0 tokens. At a price of
    // 4, typing 10 gives 2.5 tokens.
    const tokens = price ? value.div(price) : 0;
    const trimZeros = true;
    const tokenText = displayNumberAsAsset(tokens, symbol, precision, trimZeros);
    return {
      primaryAmount: `${currencySymbol} ${typedAmount}`,
      secondaryAmount: `${APPROXIMATELY_EQUAL_SYMBOL} ${tokenText}`,
    };
  }
  const worth = hasPrices ? worthText(value.times(price), currency) : '—';
  return {
    primaryAmount: `${typedAmount} ${symbol}`,
    secondaryAmount: `${APPROXIMATELY_EQUAL_SYMBOL} ${currencySymbol} ${worth}`,
  };
}

function worthText(worth: Big, currency: string): string {
  const least = CURRENCY_DECIMAL_PLACES;
  // The larger count wins, so that a tiny worth keeps its digits: if `least` is 2, a needed count
  // of 5 gives 5, and one of 0 gives 2.
  const mantissa = Math.max(least, decimalsOfMoney(worth, currency).needed);
  return toNumbro(worth).format({ thousandSeparated: true, mantissa, trimMantissa: true, least });
}

const assetText = (value: Big, symbol: string) =>
  displayNumberAsAsset(value, symbol, getSignificantDecimalPlaces(value, TOKEN_DECIMAL_PLACES));

/** Formats a payment's amount, fee and total. The fee for an ERC-20 token is paid in the network's own coin. */
export function useTokenSendTexts(amount: Big, fee: Big, contractSymbol?: string) {
  const token = useSelector(activeAssetTokenSelector);
  const symbol = contractSymbol ?? token.symbol;
  const native = useSelector(nativeAssetWithMarketInfoSelector);
  // While the native asset is unavailable, the price of 0 keeps the multiplication below valid,
  // and the fee adds nothing to the total's worth.
  const feeToken = isErc20(token) ? (native ?? { symbol: '', price: 0 }) : token;
  const hasPrices = useSelector(hasPricesSelector);
  const { currency } = token.currentCurrencyAmount;
  const withWorth = (text: string, worth: Big) =>
    hasPrices
      ? `${text} ${APPROXIMATELY_EQUAL_SYMBOL} ${displayInCurrency(worth, currency)}`
      : text;

  const amountText = displayNumberAsAsset(amount, symbol, getNumberOfDecimalPlaces(amount));
  const feeAsAsset = assetText(fee, feeToken.symbol);
  const feeWorth = fee.times(feeToken.price);
  // Amounts of two different tokens have no common sum, so they are written side by side. Their
  // worths do add up: 10 tokens at 2 and a fee of 0.01 at 3000 make 20 + 30 = 50.
  const total = isErc20(token)
    ? `${amountText} + ${feeAsAsset}`
    : assetText(amount.plus(fee), symbol);
  return {
    amountText,
    feeText: withWorth(feeAsAsset, feeWorth),
    totalAmountText: withWorth(total, amount.times(token.price).plus(feeWorth)),
  };
}
