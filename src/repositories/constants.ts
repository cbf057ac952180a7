/** The number of blocks between the newest block and the one to which a Norvix transaction refers. */
export const TRANSACT_BLOCKS_BEHIND = 300;
/** The time after which a transaction expires that a site has requested and the wallet completes. */
export const TRANSACT_EXPIRE_SECONDS = 3000;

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

/** The maximum number of transactions in a history. */
export const MAX_TXS_LIMIT = 20;
