export interface Producer {
  owner: string;
  candidate_name?: string;
  logo?: string;
  url?: string;
  total_votes?: string | number;
  is_active?: number;
  rank?: number;
}

export interface StakeRow {
  from: string;
  to: string;
  /** Asset text: "12.5000 NVX". */
  quantity: string;
}

export interface RefundRow {
  owner: string;
  quantity: number;
  request_time: string;
}

export interface VoterRow {
  owner: string;
  staked?: string;
  isqualified: number | boolean;
  claimamount: string | number;
  lastclaim: string;
}

/** A validator of the Tavro P-Chain; amounts and times are texts, times in Unix seconds. */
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
