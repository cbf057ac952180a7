import { lastStatusUnlessPending } from '@/lib/loadStatus';
import { appService } from '@/services/appService';
import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  resetStakingActionCreator,
  resetUnstakeInfoActionCreator,
  setAPRActionCreator,
  setDelegatorActionCreator,
  setMinStakeAmountsActionCreator,
  setStakeQuantityActionCreator,
  setStakeQuantityInitLoadStatusActionCreator,
  setStakeQuantityUpdateStatusActionCreator,
  setTavroCurrentSupplyActionCreator,
  setTavroValidatorsActionCreator,
  setUnstakeInfoActionCreator,
  setUnstakeInfoInitLoadStatusActionCreator,
  setUnstakeInfoUpdateStatusActionCreator,
  setValidatorsMetadataActionCreator,
} from './actions';
import { DEFAULT_STATE_STAKING, type StakingEntry, type StakingState } from './state';

export function stakingReducer(state = DEFAULT_STATE_STAKING, action: Action): StakingState {
  if (resetStakingActionCreator.match(action)) return DEFAULT_STATE_STAKING;
  const id = appService.constants.STORE_TOKEN_ID;
  const entry = state[id] ?? {};
  const changes = changesOf(entry, action);
  return changes ? { ...state, [id]: { ...entry, ...changes } } : state;
}

function changesOf(entry: StakingEntry, action: Action): StakingEntry | undefined {
  const { stake, unstake, validators } = entry;
  if (setStakeQuantityActionCreator.match(action))
    return { stake: { ...stake, ...action.payload } };
  if (setStakeQuantityInitLoadStatusActionCreator.match(action)) {
    return {
      stake: {
        ...stake,
        ...lastStatusUnlessPending(action.payload),
        initLoadStatus: action.payload,
      },
    };
  }
  if (setStakeQuantityUpdateStatusActionCreator.match(action)) {
    return {
      stake: { ...stake, ...lastStatusUnlessPending(action.payload), updateStatus: action.payload },
    };
  }
  if (setUnstakeInfoActionCreator.match(action)) {
    return { unstake: { ...unstake, info: action.payload } };
  }
  if (resetUnstakeInfoActionCreator.match(action)) {
    return { unstake: { ...unstake, info: undefined } };
  }
  if (setUnstakeInfoInitLoadStatusActionCreator.match(action)) {
    return {
      unstake: {
        ...unstake,
        ...lastStatusUnlessPending(action.payload),
        initLoadStatus: action.payload,
      },
    };
  }
  if (setUnstakeInfoUpdateStatusActionCreator.match(action)) {
    return {
      unstake: {
        ...unstake,
        ...lastStatusUnlessPending(action.payload),
        updateStatus: action.payload,
      },
    };
  }
  if (setDelegatorActionCreator.match(action)) {
    return { delegator: action.payload, isDelegatorRead: true };
  }
  if (setAPRActionCreator.match(action)) return { apr: action.payload };
  if (setTavroValidatorsActionCreator.match(action)) {
    return { validators: keepIfEqual(validators, action.payload) };
  }
  if (setMinStakeAmountsActionCreator.match(action)) return { minStake: action.payload };
  if (setValidatorsMetadataActionCreator.match(action)) {
    return { validatorsMetadata: keepIfEqual(entry.validatorsMetadata, action.payload) };
  }
  if (setTavroCurrentSupplyActionCreator.match(action)) return { currentSupply: action.payload };
  return undefined;
}
