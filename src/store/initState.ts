import { getErrorMessage } from '@/lib/errors';
import { appService } from '@/services/appService';
import { EApplicationInitStates } from '@/types/enums';
import { getAuthChainInfo, loadProfile } from './account/accountInfo';
import { setAppInitStatusActionCreator } from './applicationStatus/actions';
import { getEnabledCoins } from './enabledCoins/operations';
import { loadDexMarkets } from './markets/operations';
import { getStakingInfo, getTavroCurrentSupply } from './staking/operations';
import type { AppDispatch, StoreOperation } from './state';
import { loadMarketsAndAssets } from './tokens/operations';

/**
 * Loads what the first screens show of the current account. It never rejects, but writes its outcome to
 * the store. Without `loadData` it loads nothing, and writes that the start has succeeded.
 */
export async function initState(
  { dispatch }: { dispatch: AppDispatch },
  loadData: boolean,
  loadAccountInfo = false,
): Promise<void> {
  try {
    if (loadData) {
      const { isNorvixWallet, isTavroWallet } = appService.wallet;
      const loads: StoreOperation<Promise<unknown>>[] = [loadMarketsAndAssets(), loadDexMarkets()];
      if (loadAccountInfo) loads.push(loadProfile());
      if (isNorvixWallet) loads.push(getAuthChainInfo(), getEnabledCoins(), getStakingInfo());
      if (isTavroWallet) loads.push(getStakingInfo(), getTavroCurrentSupply());
      await Promise.all(loads.map((load) => dispatch(load)));
    }
    dispatch(setAppInitStatusActionCreator(EApplicationInitStates.success));
  } catch (error) {
    debug.error('The first data could not be loaded', getErrorMessage(error));
    dispatch(setAppInitStatusActionCreator(EApplicationInitStates.error));
  }
}
