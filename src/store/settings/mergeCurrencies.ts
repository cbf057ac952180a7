import type { CurrencyRates } from '@/types/assets';
import { CURRENCIES_INFO } from '@/types/currencies';

export interface CurrencyInfo {
  /** The number by which an amount in US dollars is multiplied. */
  multiplier: number;
  /** The symbol is missing, like `precision`, if only the rates service knows the currency. */
  symbol?: string;
  precision?: number;
}

export const mergeCurrencies = (rates: CurrencyRates): Record<string, CurrencyInfo> =>
  Object.fromEntries(
    Object.entries(rates).map(([code, multiplier]) => [
      code,
      { multiplier, ...CURRENCIES_INFO[code] },
    ]),
  );
