import { TokensMissingError } from '@/repositories/tokensMissingError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import { ERequestStatusType } from '@/types/enums';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setNativeAssetActionCreator,
  setTokensInitLoadStatusActionCreator,
  setTokensUpdateStatusActionCreator,
} from './actions';

const failure = 'Error fetching tokens';

/** The load that began last, by the action creator of the status that it sets. */
const latest = new Map<unknown, object>();

/** Loads the token list with its prices, and the balances of the current account. */
export const loadMarketsAndAssets =
  (isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const setStatus = isUpdate
      ? setTokensUpdateStatusActionCreator
      : setTokensInitLoadStatusActionCreator;
    const load = {};
    latest.set(setStatus, load);
    dispatch(setStatus(ERequestStatusType.pending));
    const finish = (status: ERequestStatusType) => {
      // A load for another account may have begun. Its balances would seem to have arrived as zero.
      if (latest.get(setStatus) === load) dispatch(setStatus(status));
    };
    const parts = [getAllTokens(), getAccountAssets()].map(async (part) => {
      const isLoaded = await dispatch(part);
      // The status is set at once, since the other part may need a minute to fail as well.
      if (!isLoaded) finish(ERequestStatusType.error);
      return isLoaded;
    });
    const loaded = await Promise.all(parts);
    if (loaded.every(Boolean)) finish(ERequestStatusType.success);
  };

/** Returns whether the token list was loaded. */
export const getAllTokens =
  (): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) =>
    runLoad({
      // On EVM networks the list depends on the account, on the others it does not.
      isCurrent:
        repositories.family === EBlockchains.EVM ? createSameAccountCheck(getState) : undefined,
      read: async () => {
        const tokens = await repositories.tokens.fetchAllTokens();
        // Every network has tokens, so the service must be down.
        if (tokens.length === 0) throw new Error('The token list is empty');
        return tokens;
      },
      store: (tokens) => dispatch(setAllTokensActionCreator(tokens)),
      failure,
    });

/** Returns whether the balances were loaded. */
export const getAccountAssets =
  (): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return true;
    const isCurrent = createSameAccountCheck(getState);
    return runLoad({
      isCurrent,
      read: () =>
        repositories.tokens.getAccountAssets(auth.actor).catch((error) => {
          // The load has failed, but the node alone is enough to show and send the coin.
          if (error instanceof TokensMissingError && isCurrent()) {
            dispatch(setNativeAssetActionCreator(error.nativeAsset));
          }
          throw error;
        }),
      store: (assets) => dispatch(setAccountAssetsActionCreator(assets)),
      failure,
    });
  };
