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
  /** How the last load of either kind ended. */
  lastStatus?: ERequestStatusType;
}

export interface StakeQuantity {
  /** Integer text in units of ten to the minus `decimals`. "0" is none; absent is not loaded. */
  quantity: string;
  decimals: number;
}

/** The pending refund of unstaked tokens. */
export interface UnstakeInfo extends Omit<RefundRow, 'quantity'>, StakeQuantity {
  /** UTC, without a zone in the text. */
  requestTime: string;
}

export interface StakingEntry {
  stake?: Partial<StakeQuantity> & LoadStatuses;
  // Norvix
  unstake?: { info?: UnstakeInfo } & LoadStatuses;
  delegator?: VoterRow;
  /** Set when the voters have been read: without it, no `delegator` does not mean no rewards. */
  isDelegatorRead?: boolean;
  /** Percent. */
  apr?: number;
  // Tavro
  validators?: PChainValidator[];
  minStake?: MinStakeAmounts;
  validatorsMetadata?: ValidatorsMetadata;
  currentSupply?: string;
}

/** One entry, under the id of the network's own coin. Saved with the store. */
export type StakingState = Record<StoreTokenId, StakingEntry>;

export const DEFAULT_STATE_STAKING: StakingState = {};
