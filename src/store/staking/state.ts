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
  /** The status with which the last load of either kind ended. */
  lastStatus?: ERequestStatusType;
}

export interface StakeQuantity {
  /** An integer string in the smallest unit, with `decimals`. It is absent until it was loaded. */
  quantity: string;
  decimals: number;
}

/** The pending refund of unstaked tokens. */
export interface UnstakeInfo extends Omit<RefundRow, 'quantity'>, StakeQuantity {
  /** A UTC time, whose string names no time zone. */
  requestTime: string;
}

export interface StakingEntry {
  stake?: Partial<StakeQuantity> & LoadStatuses;
  // Norvix
  unstake?: { info?: UnstakeInfo } & LoadStatuses;
  delegator?: VoterRow;
  /** Set when `delegator` was read. Without it, a missing `delegator` does not mean no rewards. */
  isDelegatorRead?: boolean;
  /** The yearly rate of return in percent. */
  apr?: number;
  // Tavro
  validators?: PChainValidator[];
  minStake?: MinStakeAmounts;
  validatorsMetadata?: ValidatorsMetadata;
  currentSupply?: string;
}

/** Has one entry, whose key is the id of the network's own coin. Saved with the store. */
export type StakingState = Record<StoreTokenId, StakingEntry>;

export const DEFAULT_STATE_STAKING: StakingState = {};
