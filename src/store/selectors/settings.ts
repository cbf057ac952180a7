import { ECurrency } from '@/services/preferences/settingsStorage';
import { defaultLanguageCode, languagesList } from '@/translations/languages';
import { type CurrencyInfo, mergeCurrencies } from '../settings/mergeCurrencies';
import type { RootState } from '../state';
import { createSelector } from './createSelector';

export const currentCurrencySelector = ({ settings }: RootState): string =>
  settings.currentCurrency || ECurrency.USD;
export const allCurrenciesSelector = ({ settings }: RootState) => settings.allCurrencies;
export const currentLanguageSelector = ({ settings }: RootState) =>
  settings.currentLanguage || defaultLanguageCode;
export const isTestNetworksEnabledSelector = ({ settings }: RootState) =>
  settings.isTestNetworksEnabled;

export const allCurrenciesExtendedSelector = createSelector(
  [allCurrenciesSelector],
  mergeCurrencies,
);

/**
 * Returns the factor from US dollars to the current currency, or undefined while it is not known.
 */
export const currentCurrencyMultiplierSelector = (state: RootState): number | undefined => {
  const currency = currentCurrencySelector(state);
  return allCurrenciesSelector(state)[currency] ?? (currency === ECurrency.USD ? 1 : undefined);
};

/** Returns the current currency. While its rate is not known, it has only a name. */
export const currentCurrencyInfoSelector = createSelector(
  [currentCurrencySelector, currentCurrencyMultiplierSelector],
  (name, multiplier): { name: string } & Partial<CurrencyInfo> => ({
    name,
    ...(multiplier !== undefined && mergeCurrencies({ [name]: multiplier })[name]),
  }),
);

export const currentLanguageNameSelector = createSelector([currentLanguageSelector], (current) => {
  const nameOf = (code: string) => languagesList.find((language) => language.code === code)?.name;
  return nameOf(current) ?? nameOf(defaultLanguageCode);
});
