/*
 * Sorts staking transactions into validations and delegations. The operations use this to keep old
 * stakes in the list and to choose their conversion, and the normalisers to decide whose reward
 * counts.
 */
import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';

export const TAVRO_VALIDATOR_TX_TYPES: readonly string[] = [
  PChainTransactionType.ADD_VALIDATOR_TX,
  PChainTransactionType.ADD_PERMISSIONLESS_VALIDATOR_TX,
];

export const TAVRO_DELEGATOR_TX_TYPES: readonly string[] = [
  PChainTransactionType.ADD_DELEGATOR_TX,
  PChainTransactionType.ADD_PERMISSIONLESS_DELEGATOR_TX,
];

export const isStakingType = (txType = ''): boolean =>
  TAVRO_VALIDATOR_TX_TYPES.includes(txType) || TAVRO_DELEGATOR_TX_TYPES.includes(txType);
