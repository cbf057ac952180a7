import type { CurrencyRates } from '@/types/assets';
import { CURRENCIES_INFO } from '@/types/currencies';

export interface CurrencyInfo {
  /** The number by which an amount in US dollars is multiplied. */
  multiplier: number;
  /** Absent, like `precision`, for a currency that only the rates service knows. */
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
