import type { StoreTokenId } from '@/services/networks/constants/storeTokenId';
import type { ERequestStatusType } from '@/types/enums';
import type {
  MinStakeAmounts,
  PChainValidator,
  RefundRow,
  ValidatorsMetadata,
  VoterRow,
} from '@/types/staking';

interface LoadStatuses {
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
  /** The status with which the last load ended, whether it was the first one or an update. */
  lastStatus?: ERequestStatusType;
}

export interface StakeQuantity {
  /** The stake as an integer string with `decimals`. */
  quantity: string;
  decimals: number;
}

/** The pending refund of unstaked tokens. */
export interface UnstakeInfo extends Omit<RefundRow, 'quantity'>, StakeQuantity {
  /** A UTC time. The string contains no time zone. */
  requestTime: string;
}

export interface StakingEntry {
  stake?: Partial<StakeQuantity> & LoadStatuses;
  // Norvix
  unstake?: { info?: UnstakeInfo } & LoadStatuses;
  delegator?: VoterRow;
  /** Whether `delegator` was read. Only then does a missing `delegator` mean that there are no rewards. */
  isDelegatorRead?: boolean;
  /** The yearly rate of return in percent. */
  apr?: number;
  // Tavro
  validators?: PChainValidator[];
  minStake?: MinStakeAmounts;
  validatorsMetadata?: ValidatorsMetadata;
  currentSupply?: string;
}

/** The state has one entry. Its key is the id of the network's own coin. It is saved with the store. */
export type StakingState = Record<StoreTokenId, StakingEntry>;

export const DEFAULT_STATE_STAKING: StakingState = {};
