/** Properties of the push profile that list the user's accounts. EVM networks have one each. */
export const EProfileAccountsKeys = {
  nvxAccounts: 'nvx-accounts',
  nvxTestnetAccounts: 'nvx-testnet-accounts',
  tavroAccounts: 'tavro-accounts',
} as const;
