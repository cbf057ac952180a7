import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';

// Times are in milliseconds where no other unit is named.

/** Norvix transactions quote a block so far behind the newest, and end after so many seconds. */
export const TRANSACT_BLOCKS_BEHIND = 300;
export const TRANSACT_EXPIRE_SECONDS = 3000;

export const DEFAULT_EVM_GAS_LIMIT = 21_000;

/** Actions of the Norvix contracts. */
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

/** Rows of one answer. */
export const MAX_TXS_LIMIT = 20;
export const SEARCH_ACCOUNTS_LIMIT = 20;

/** How long typing has to pause before it is searched for. */
export const SEARCH_QUERY_DEBOUNCE = 500;
export const SEARCH_TOKENS_DEBOUNCE = 300;
export const SEARCH_NFT_DEBOUNCE = 300;

/** The least time between two codes that are scanned, and between two pages of an activity. */
export const SCANNER_THROTTLE = 2000;
export const COLLECTION_ACTIVITY_THROTTLE = 500;

/** How often a focused screen loads anew. */
export const TOKENS_UPDATE_INTERVAL = 15_000;
export const TRANSFERS_UPDATE_INTERVAL = 15_000;
export const VALIDATORS_UPDATE_INTERVAL = 15_000;

/** Seconds until a code can be mailed again. */
export const TIME_INTERVAL = 30;

/** How long a start waits for the document that lists a network's services, and for the best of them. */
export const REQUEST_TIMEOUT = 5000;
