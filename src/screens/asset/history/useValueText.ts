import type Big from 'big.js';
import { useCurrentCurrencyAmount } from '@/hooks/useAmountTexts';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';

/**
 * Formats the current value of an amount of the active asset. It is undefined while prices are not
 * known.
 */
export function useValueText(amount: Big, precision?: number): string | undefined {
  const price = useSelector((state) => activeAssetTokenSelector(state).price);
  const text = useCurrentCurrencyAmount(amount.times(price), precision);
  return useSelector(hasPricesSelector) ? text : undefined;
}
