import type { LanguageCode } from '@/translations/languages';
import type { CurrencyRates } from '@/types/assets';

/** Saved with the store. The initial state is in the reducer. */
export interface SettingsState {
  currentCurrency: string;
  currentLanguage: LanguageCode;
  allCurrencies: CurrencyRates;
  isTestNetworksEnabled: boolean;
}
