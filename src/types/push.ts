/**
 * The properties of the push profile that list the user's accounts on Norvix and Tavro. Those for EVM
 * networks are in `EVM_CLEVERTAP_PROFILE_ACCOUNTS_KEY`.
 */
export const EProfileAccountsKeys = {
  nvxAccounts: 'nvx-accounts',
  nvxTestnetAccounts: 'nvx-testnet-accounts',
  tavroAccounts: 'tavro-accounts',
} as const;
