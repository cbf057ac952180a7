import type { LanguageCode } from '@/translations/languages';
import type { CurrencyRates } from '@/types/assets';

/** Saved with the store. Where it starts from stands in the reducer: the user's stored choices. */
export interface SettingsState {
  currentCurrency: string;
  currentLanguage: LanguageCode;
  allCurrencies: CurrencyRates;
  isTestNetworksEnabled: boolean;
}
