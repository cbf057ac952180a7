import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';

/** Norvix transactions refer to a block this far behind the newest one, and expire after this time. */
export const TRANSACT_BLOCKS_BEHIND = 300;
export const TRANSACT_EXPIRE_SECONDS = 3000;

export const DEFAULT_EVM_GAS_LIMIT = 21_000;

/** The actions of the Norvix contracts that the wallet uses. */
export const ETransactionActionTypes = {
  Transfer: 'transfer',
  UpdateDisplayName: 'setusername',
  UpdateAvatar: 'setuserava',
  Claim: 'voterclaim',
  Stake: 'stakenvx',
  Unstake: 'unstakenvx',
  SelectValidators: 'voteproducer',
  RefundNVX: 'refundnvx',
} as const;
export type ETransactionActionTypes =
  (typeof ETransactionActionTypes)[keyof typeof ETransactionActionTypes];

export const EActionTypesFromHyperion = { Transfer: 'transfer' } as const;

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

/** The maximum numbers of rows in a response. */
export const MAX_TXS_LIMIT = 20;
export const SEARCH_ACCOUNTS_LIMIT = 20;

/**
 * The time in milliseconds that the document with a network's services, and the search for the fastest one,
 * may take.
 */
export const REQUEST_TIMEOUT = 5000;
