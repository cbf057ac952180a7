/** Status of one load of data. Unset means that nothing was loaded yet. */
export const ERequestStatusType = {
  pending: 'pending',
  success: 'success',
  error: 'error',
} as const;
export type ERequestStatusType = (typeof ERequestStatusType)[keyof typeof ERequestStatusType];

/** Kind of a balance on an EVM network. `ERC20` is the text of the explorer's own records. */
export const ETokenType = { Native: 'Native', ERC20: 'ERC-20' } as const;
export type ETokenType = (typeof ETokenType)[keyof typeof ETokenType];

/** How the base64 text of a picture of each type begins. */
export const EImagesPrefix = { png: 'iVBORw0KGgo', jpeg: '/9j/' } as const;
export type EImagesPrefix = (typeof EImagesPrefix)[keyof typeof EImagesPrefix];

/** What a change of a Norvix stake does; `SelectValidators` leaves the amount as it is. */
export const EStakingTypes = {
  Stake: 'stake',
  Unstake: 'unstake',
  SelectValidators: 'selectValidators',
} as const;
export type EStakingTypes = (typeof EStakingTypes)[keyof typeof EStakingTypes];

/** Who earned a Tavro staking reward; compare with the record's text in lower case. */
export const ERewardType = { validator: 'validator', delegator: 'delegator' } as const;
export type ERewardType = (typeof ERewardType)[keyof typeof ERewardType];

/** The tabs of the account-import screen, and the kind of secret that was entered. */
export const EWelcomeBackTabs = {
  RecoveryPhrase: 'RecoveryPhrase',
  PrivateKey: 'PrivateKey',
} as const;
export type EWelcomeBackTabs = (typeof EWelcomeBackTabs)[keyof typeof EWelcomeBackTabs];

/** How far the first load of data after a start has come. */
export const EApplicationInitStates = {
  processing: 'processing',
  success: 'success',
  error: 'error',
} as const;
export type EApplicationInitStates =
  (typeof EApplicationInitStates)[keyof typeof EApplicationInitStates];

/** By what the NFT templates of a collection are ordered, and in which direction. */
export const ESortTypes = { Id: 'id', Price: 'price', Alphabetical: 'alphabetical' } as const;
export type ESortTypes = (typeof ESortTypes)[keyof typeof ESortTypes];
export const EOrderTypes = { asc: 'asc', desc: 'desc' } as const;
export type EOrderTypes = (typeof EOrderTypes)[keyof typeof EOrderTypes];
