/*
 * Downloads the list of open bridge coins and stores it joined with the wallet's own records.
 */
import { readResponse } from '@/repositories/webServices/readResponse';
import { appService } from '@/services/appService';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import { setEnabledCoinsActionCreator } from './actions';
import { describeOpenCoins } from './describeOpenCoins';

/** Loads the coins that the bridge accepts. Only the Norvix networks have a bridge. */
export const getEnabledCoins = (): StoreOperation<Promise<void>> => async (dispatch) => {
  const url = appService.constants.NORVIXSWAP_ENABLED_COINS_URL;
  const records = appService.wallet.isNorvixWallet && appService.wallet.wrapConstants?.ALL_COINS;
  // Without a URL or records no request is sent, and the stored coins stay as they are.
  if (!url || !records) return;
  await runLoad({
    read: () => readResponse(url, ({ openCoins }) => openCoins),
    // `records` was read before the request, so a switch of networks during the download does not
    // join the list with another network's coins.
    store: (listed) => dispatch(setEnabledCoinsActionCreator(describeOpenCoins(listed, records))),
    failure: 'Fetching enabled coins error',
  });
};
