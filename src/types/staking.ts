// The types of the Norvix chain's rows are defined beside the code that reads them.
export type { Producer } from '@libs/chain-api/producers';
export type { RefundRow, StakeRow, VoterRow } from '@libs/chain-api/staking';

/** A validator of the Tavro P-Chain. Amounts and times are strings, the times in Unix seconds. */
export interface PChainValidator {
  nodeID: string;
  startTime?: string;
  endTime: string;
  stakeAmount: string;
  delegatorWeight?: string;
  delegatorCount?: string;
  delegationFee: string;
  uptime: string;
}

export interface MinStakeAmounts {
  minValidatorStake: string;
  minDelegatorStake: string;
}

export interface ValidatorsMetadata {
  validators: { id: string; name: string }[];
}
