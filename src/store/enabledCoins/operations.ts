import { readResponse } from '@/repositories/webServices/readResponse';
import { appService } from '@/services/appService';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import { setEnabledCoinsActionCreator } from './actions';

/** Loads the coins that the bridge accepts. Only the Norvix networks have a bridge. */
export const getEnabledCoins = (): StoreOperation<Promise<void>> => async (dispatch) => {
  const url = appService.constants.NORVIXSWAP_ENABLED_COINS_URL;
  if (!url) return;
  await runLoad({
    read: () => readResponse(url, ({ enabledCoins }) => enabledCoins),
    store: (coins) => dispatch(setEnabledCoinsActionCreator(coins)),
    failure: 'Fetching enabled coins error',
  });
};
