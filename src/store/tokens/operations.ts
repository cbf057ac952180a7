import { BalancesMissingError } from '@/repositories/balancesMissingError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import { ERequestStatusType } from '@/types/enums';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import { getAvailableCurrencies } from '../settings/operations';
import type { StoreOperation } from '../state';
import {
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setTokensInitLoadStatusActionCreator,
  setTokensUpdateStatusActionCreator,
  updateAccountAssetsActionCreator,
} from './actions';

const failure = 'Error fetching tokens';

/** Maps the action creator of each status to the latest load that sets this status. */
const latestLoads = new Map<unknown, object>();

/**
 * Loads the token list with its prices, the exchange rates, and the balances of the current account. The user's currency
 * can be a coin, whose rate changes as fast as the prices.
 */
export const loadMarketsAndAssets =
  (isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const setStatus = isUpdate
      ? setTokensUpdateStatusActionCreator
      : setTokensInitLoadStatusActionCreator;
    const load = {};
    latestLoads.set(setStatus, load);
    dispatch(setStatus(ERequestStatusType.pending));
    const finish = (status: ERequestStatusType) => {
      // If a load for another account has begun in the meantime, its status must stay "pending".
      // Otherwise its balances would be shown as zero.
      if (latestLoads.get(setStatus) === load) dispatch(setStatus(status));
    };
    const rates = dispatch(getAvailableCurrencies());
    const parts = [getAllTokens(), getAccountAssets()].map(async (part) => {
      const isLoaded = await dispatch(part);
      // The status is set immediately, since the other part may need a minute to fail as well.
      if (!isLoaded) finish(ERequestStatusType.error);
      return isLoaded;
    });
    const loaded = await Promise.all(parts);
    if (loaded.every(Boolean)) finish(ERequestStatusType.success);
    await rates;
  };

/** Loads the token list, and returns whether that succeeded. */
export const getAllTokens =
  (): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) =>
    runLoad({
      // Only on EVM networks does the list depend on the account.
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

/** Loads the balances of the current account, and returns whether that succeeded. */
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
          // One service or chain has failed, but the user can still see and send what the others report.
          if (error instanceof BalancesMissingError && isCurrent()) {
            dispatch(updateAccountAssetsActionCreator(error.assets));
          }
          throw error;
        }),
      store: (assets) => dispatch(setAccountAssetsActionCreator(assets)),
      failure,
    });
  };
