/** The properties of the push profile that list the user's accounts. Each EVM network has one of its own. */
export const EProfileAccountsKeys = {
  nvxAccounts: 'nvx-accounts',
  nvxTestnetAccounts: 'nvx-testnet-accounts',
  tavroAccounts: 'tavro-accounts',
} as const;
