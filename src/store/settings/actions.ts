import type { LanguageCode } from '@/translations/languages';
import { ESettingsActions } from '@/types/actionTypes';
import type { CurrencyRates } from '@/types/assets';
import { createAction } from '../createAction';

export const setCurrentCurrencyActionCreator = createAction<string>(
  ESettingsActions.SET_CURRENT_CURRENCY,
);
export const setAvailableCurrenciesActionCreator = createAction<CurrencyRates>(
  ESettingsActions.SET_AVAILABLE_CURRENCIES,
);
export const setCurrentLanguageActionCreator = createAction<LanguageCode>(
  ESettingsActions.SET_CURRENT_LANGUAGE,
);
export const setIsTestNetworksEnabledActionCreator = createAction<boolean>(
  ESettingsActions.SET_IS_TEST_NETWORKS_ENABLED,
);
export const resetSettingsActionCreator = createAction(ESettingsActions.RESET_SETTINGS);
