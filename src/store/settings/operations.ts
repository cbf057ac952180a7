import { readResponse } from '@/repositories/webServices/readResponse';
import { appService } from '@/services/appService';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import { setAvailableCurrenciesActionCreator } from './actions';

/** Loads the value of a US dollar in each currency. */
export const getAvailableCurrencies = (): StoreOperation<Promise<void>> => async (dispatch) => {
  await runLoad({
    read: () =>
      readResponse(appService.constants.NORVIX_FOREX_URL, ({ currencyRates }) => currencyRates),
    store: (rates) => {
      const hasRates = Object.keys(rates).length > 0;
      if (hasRates) dispatch(setAvailableCurrenciesActionCreator(rates));
    },
    failure: 'Error while fetching available currencies',
  });
};
