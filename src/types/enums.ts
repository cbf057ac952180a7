/** The status of a load of data, which is undefined before the first one. */
export const ERequestStatusType = {
  pending: 'pending',
  success: 'success',
  error: 'error',
} as const;
export type ERequestStatusType = (typeof ERequestStatusType)[keyof typeof ERequestStatusType];

/** The kind of a balance on an EVM network. The explorer's records contain the value of `ERC20`. */
export const ETokenType = { Native: 'Native', ERC20: 'ERC-20' } as const;
export type ETokenType = (typeof ETokenType)[keyof typeof ETokenType];

/** The beginning of an image file in base64, by its type. */
export const EImagesPrefix = { png: 'iVBORw0KGgo', jpeg: '/9j/' } as const;
export type EImagesPrefix = (typeof EImagesPrefix)[keyof typeof EImagesPrefix];

/** The changes of a Norvix stake. `SelectValidators` does not change the amount. */
export const EStakingTypes = {
  Stake: 'stake',
  Unstake: 'unstake',
  SelectValidators: 'selectValidators',
} as const;
export type EStakingTypes = (typeof EStakingTypes)[keyof typeof EStakingTypes];

/** The earner of a Tavro staking reward. The value in a record must be converted to lower case first. */
export const ERewardType = { validator: 'validator', delegator: 'delegator' } as const;
export type ERewardType = (typeof ERewardType)[keyof typeof ERewardType];

/** The tabs of the account-import screen, which are also the kinds of secret that can be entered. */
export const EWelcomeBackTabs = {
  RecoveryPhrase: 'RecoveryPhrase',
  PrivateKey: 'PrivateKey',
} as const;
export type EWelcomeBackTabs = (typeof EWelcomeBackTabs)[keyof typeof EWelcomeBackTabs];

/** The states of the first load of data after a start. */
export const EApplicationInitStates = {
  processing: 'processing',
  success: 'success',
  error: 'error',
} as const;
export type EApplicationInitStates =
  (typeof EApplicationInitStates)[keyof typeof EApplicationInitStates];

/** The criteria and directions for sorting the NFT templates of a collection. */
export const ESortTypes = { Id: 'id', Price: 'price', Alphabetical: 'alphabetical' } as const;
export type ESortTypes = (typeof ESortTypes)[keyof typeof ESortTypes];
export const EOrderTypes = { asc: 'asc', desc: 'desc' } as const;
export type EOrderTypes = (typeof EOrderTypes)[keyof typeof EOrderTypes];
