import { TokensMissingError } from '@/repositories/tokensMissingError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import { ERequestStatusType } from '@/types/enums';
import { rememberAccount } from '../rememberAccount';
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

/** The load that began last, by the status that it sets. */
const latest = new Map<unknown, object>();

/** The token list with its prices, and what the current account holds. */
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
      // Another account may be loading by now: its balances would seem to be there, and to be zero.
      if (latest.get(setStatus) === load) dispatch(setStatus(status));
    };
    const parts = [getAllTokens(), getAccountAssets()].map(async (part) => {
      const isLoaded = await dispatch(part);
      // Told at once: the other part may take a minute to fail, too.
      if (!isLoaded) finish(ERequestStatusType.error);
      return isLoaded;
    });
    const loaded = await Promise.all(parts);
    if (loaded.every(Boolean)) finish(ERequestStatusType.success);
  };

/** Tells whether it went well. */
export const getAllTokens =
  (): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) =>
    runLoad({
      // The list of an EVM network holds the tokens of one account; the others are everybody's.
      isCurrent: repositories.family === EBlockchains.EVM ? rememberAccount(getState) : undefined,
      read: async () => {
        const tokens = await repositories.tokens.fetchAllTokens();
        // Every network has some. The service is down.
        if (tokens.length === 0) throw new Error('The token list is empty');
        return tokens;
      },
      store: (tokens) => dispatch(setAllTokensActionCreator(tokens)),
      failure,
    });

/** Tells whether it went well. */
export const getAccountAssets =
  (): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return true;
    const isCurrent = rememberAccount(getState);
    return runLoad({
      isCurrent,
      read: () =>
        repositories.tokens.getAccountAssets(auth.actor).catch((error) => {
          // The load has failed, but the coin can be sent with the node alone.
          if (error instanceof TokensMissingError && isCurrent()) {
            dispatch(setNativeAssetActionCreator(error.nativeAsset));
          }
          throw error;
        }),
      store: (assets) => dispatch(setAccountAssetsActionCreator(assets)),
      failure,
    });
  };
