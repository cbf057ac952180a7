import { waitBriefly } from '@/lib/wait';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import { webWalletLink } from '@/services/web/webWalletLink';
import type { AuthRecord } from '@/types/accounts';
import { WALLET_TYPES } from '@/types/contractNames';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { setNFTActiveCollectionActionCreator } from '../nft/actions';
import { loadNFTCollections, loadNFTInventory } from '../nft/operations';
import { leaveAccountActions } from '../resetActions';
import { nftActiveCollectionNameSelector } from '../selectors/nft';
import { getStakingInfo, getTavroCurrentSupply } from '../staking/operations';
import type { StoreOperation } from '../state';
import { loadMarketsAndAssets } from '../tokens/operations';
import { getAuthChainInfo } from './accountInfo';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from './actions';
import { withKeyInMemory } from './keyInMemory';
import { ESessionUpdateType, updateWalletSessions } from './walletSessions';

/** Switches to another account. Resolves when its data have been loaded, or after a few seconds. */
export const switchAccount =
  (account: AuthRecord): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    // The screen of a collection can stay open, so the collection becomes the active one again below.
    const shownCollection = nftActiveCollectionNameSelector(getState());
    let auth = account;
    if (target === 'web') {
      await webWalletLink.logout();
      auth = { ...(await withKeyInMemory(account)), walletType: WALLET_TYPES.TOLVANE };
    }

    // The root reducer clears these data for another account, but not for the same one with other keys.
    for (const action of leaveAccountActions) dispatch(action);
    dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(auth));
    appsFlyerService.logEvent(EAFEvents.login);

    const { isNorvixWallet, isTavroWallet } = appService.wallet;
    const loads: StoreOperation<Promise<unknown>>[] = [
      loadMarketsAndAssets(),
      getStakingInfo(),
      updateWalletSessions(ESessionUpdateType.Account),
    ];
    if (isTavroWallet) loads.push(getTavroCurrentSupply());
    if (isNorvixWallet) loads.push(getAuthChainInfo(), loadNFTInventory(), loadNFTCollections());
    const isCurrent = createSameAccountCheck(getState);
    const loading = Promise.all(loads.map((load) => dispatch(load))).then(() => {
      const hasOpenedAnother = nftActiveCollectionNameSelector(getState()) !== undefined;
      if (!shownCollection || hasOpenedAnother || !isCurrent()) return;
      dispatch(setNFTActiveCollectionActionCreator(shownCollection));
    });
    await waitBriefly(loading);
  };
