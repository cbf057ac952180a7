import { EStakingActions } from '@/types/actionTypes';
import type { ERequestStatusType } from '@/types/enums';
import type {
  MinStakeAmounts,
  PChainValidator,
  ValidatorsMetadata,
  VoterRow,
} from '@/types/staking';
import { createAction } from '../createAction';
import type { StakeQuantity, UnstakeInfo } from './state';

export const resetStakingActionCreator = createAction(EStakingActions.RESET_STAKING);
export const setStakeQuantityActionCreator = createAction<StakeQuantity>(
  EStakingActions.SET_STAKE_QUANTITY,
);
export const setStakeQuantityInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  EStakingActions.SET_STAKE_QUANTITY_LOAD_STATUS,
);
export const setStakeQuantityUpdateStatusActionCreator = createAction<ERequestStatusType>(
  EStakingActions.SET_STAKE_QUANTITY_UPDATE_STATUS,
);
export const setUnstakeInfoActionCreator = createAction<UnstakeInfo>(
  EStakingActions.SET_UNSTAKE_INFO,
);
export const setUnstakeInfoInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  EStakingActions.SET_UNSTAKE_INFO_LOAD_STATUS,
);
export const setUnstakeInfoUpdateStatusActionCreator = createAction<ERequestStatusType>(
  EStakingActions.SET_UNSTAKE_INFO_UPDATE_STATUS,
);
/** Removes the refund, but keeps the update status that the type mentions. */
export const resetUnstakeInfoActionCreator = createAction(
  EStakingActions.RESET_UNSTAKE_INFO_UPDATE_STATUS,
);
export const setDelegatorActionCreator = createAction<VoterRow | undefined>(
  EStakingActions.SET_DELEGATOR,
);
export const setAPRActionCreator = createAction<number | undefined>(EStakingActions.SET_APR);
export const setMinStakeAmountsActionCreator = createAction<MinStakeAmounts>(
  EStakingActions.SET_MIN_STAKE_AMOUNTS,
);
export const setTavroValidatorsActionCreator = createAction<PChainValidator[]>(
  EStakingActions.SET_TAVRO_VALIDATORS,
);
export const setValidatorsMetadataActionCreator = createAction<ValidatorsMetadata>(
  EStakingActions.SET_TAVRO_VALIDATORS_METADATA,
);
export const setTavroCurrentSupplyActionCreator = createAction<string>(
  EStakingActions.SET_TAVRO_CURRENT_SUPPLY,
);
