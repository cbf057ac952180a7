import { getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { displayNumberAsCurrency } from '@/lib/numbers/displayShort';
import { type Amount, TOKEN_DECIMAL_PLACES } from '@/lib/numbers/values';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenBaseSelector } from '@/store/selectors/activeAsset';
import { currentCurrencySelector } from '@/store/selectors/settings';

/** Formats an amount of the active asset, given in whole tokens, with its symbol. */
export function useActiveAssetAmount(amount: Amount, precision?: number): string {
  const { symbol = '' } = useSelector(activeAssetTokenBaseSelector);
  const places = precision ?? getSignificantDecimalPlaces(amount, TOKEN_DECIMAL_PLACES);
  const trimMantissa = true;
  return displayNumberAsAsset(amount, symbol, places, trimMantissa);
}

/** Formats a value in the user's currency. A negative value is shown without its minus sign. */
export function useCurrentCurrencyAmount(value: Amount, precision?: number): string {
  const hideSign = true;
  return displayNumberAsCurrency(value, useSelector(currentCurrencySelector), hideSign, precision);
}
