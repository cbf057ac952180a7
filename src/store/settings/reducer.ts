import { appService } from '@/services/appService';
import { ECurrency } from '@/services/preferences/settingsStorage';
import { shownLanguage } from '@/translations/translate';
import type { Action } from '../createAction';
import {
  resetSettingsActionCreator,
  setAvailableCurrenciesActionCreator,
  setCurrentCurrencyActionCreator,
  setCurrentLanguageActionCreator,
  setIsTestNetworksEnabledActionCreator,
} from './actions';
import type { SettingsState } from './state';

/** Returns the state at the start and after a reset, which contains the user's stored settings. */
function storedSettings(): SettingsState {
  const { currency, isTestNetworksEnabled = true } = appService.settingsManager;
  return {
    currentCurrency: currency || ECurrency.USD,
    currentLanguage: shownLanguage(),
    allCurrencies: {},
    isTestNetworksEnabled,
  };
}

export function settingsReducer(state = storedSettings(), action: Action): SettingsState {
  if (setAvailableCurrenciesActionCreator.match(action)) {
    return { ...state, allCurrencies: action.payload };
  }
  if (setCurrentCurrencyActionCreator.match(action)) {
    return { ...state, currentCurrency: action.payload };
  }
  if (setCurrentLanguageActionCreator.match(action)) {
    return { ...state, currentLanguage: action.payload };
  }
  if (setIsTestNetworksEnabledActionCreator.match(action)) {
    return { ...state, isTestNetworksEnabled: action.payload };
  }
  if (resetSettingsActionCreator.match(action)) return storedSettings();
  return state;
}
