/*
 * Keeps one entry per asset, under the id made of its symbol, contract and chain. A load reports
 * its status and its rows in separate actions, so each action changes only its own fields of the
 * entry, and a failed load leaves the earlier rows in place.
 */
import { lastStatusUnlessPending } from '@/lib/loadStatus';
import { generateStoreTokenID } from '@/services/networks/constants/storeTokenId';
import type { AssetId } from '../activeAsset/state';
import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  resetTransfersActionCreator,
  setAssetsTransfersActionCreator,
  setTransfersInitLoadStatusActionCreator,
  setTransfersUpdateStatusActionCreator,
} from './actions';
import {
  type AssetsTransfersState,
  type AssetTransfers,
  DEFAULT_STATE_ASSETS_TRANSFERS,
} from './state';

export function assetsTransfersReducer(
  state = DEFAULT_STATE_ASSETS_TRANSFERS,
  action: Action,
): AssetsTransfersState {
  const idOf = ({ symbol, contract, chain }: AssetId) =>
    generateStoreTokenID(symbol, contract, chain);
  // Spreading a missing entry adds nothing, so the first action for an asset creates its entry.
  const change = (asset: AssetId, changes: AssetTransfers) => {
    const id = idOf(asset);
    return { ...state, [id]: { ...state[id], ...changes } };
  };
  if (setAssetsTransfersActionCreator.match(action)) {
    const known = state[idOf(action.payload)]?.list;
    // The payload is the complete list, not an addition to it: loadProfiles, for instance, sends
    // all rows again with their names.
    return change(action.payload, { list: keepIfEqual(known, action.payload.transfers) });
  }
  if (setTransfersInitLoadStatusActionCreator.match(action)) {
    const { status } = action.payload;
    return change(action.payload, {
      ...lastStatusUnlessPending(status),
      initTransfersLoadStatus: status,
    });
  }
  if (setTransfersUpdateStatusActionCreator.match(action)) {
    const { status } = action.payload;
    return change(action.payload, {
      ...lastStatusUnlessPending(status),
      transfersUpdateStatus: status,
    });
  }
  // Drops the histories of all assets at once.
  if (resetTransfersActionCreator.match(action)) return DEFAULT_STATE_ASSETS_TRANSFERS;
  return state;
}
