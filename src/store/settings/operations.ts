import { readAnswer } from '@/repositories/readAnswer';
import { readOr } from '@/repositories/readOr';
import { appService } from '@/services/appService';
import type { CurrencyRates } from '@/types/assets';
import type { StoreOperation } from '../state';
import { setAvailableCurrenciesActionCreator } from './actions';

/** What a US dollar is worth in each currency; nothing when the service is down. */
export const fetchAvailableCurrencies = (): Promise<CurrencyRates> =>
  readOr({}, 'Error while fetching available currencies', () =>
    readAnswer(appService.constants.NORVIX_FOREX_URL, ({ currencyRates }) => currencyRates),
  );

export const getAvailableCurrencies = (): StoreOperation<Promise<void>> => async (dispatch) => {
  const rates = await fetchAvailableCurrencies();
  if (Object.keys(rates).length > 0) dispatch(setAvailableCurrenciesActionCreator(rates));
};
