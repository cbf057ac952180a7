/**
 * The names of the items in the device's key-value storage. Their values are JSON, except that of
 * `ChainNameKey`. This list lacks "waKeys:ACTOR", an item for each Norvix account with its sorted keys.
 */
export const EStoreKeys = {
  /** The store's state is saved under "persist:" and this name. */
  PersistKey: 'root',
  /** A copy of a saved state that could not be restored. */
  BrokenState: 'persist:root:broken',
  /** The wrong PINs in a row, and the lockout after them. */
  EntryAttempts: 'entryAttempts',
  /** The selected network as a plain string, which the browser build also reads from local storage. */
  ChainNameKey: 'chainName',
  RecentRecipients: 'recentRecipients',
  /** When the user has authorised payments for sites, by their hashes. */
  SitePayments: 'sitePayments',
  /** The purposes of the user's payments whose outcome is unknown. */
  UnsettledPayments: 'unsettledPayments',
  InvitedContactsIDs: 'invitedContactsIDs',
  EncryptedPinCodeData: 'encryptedPinCodeData',
  AppSettings: 'appSettings',
  AuthSequence: 'authSequence',
  AuthSequenceTestnet: 'authSequenceTestnet',
  // The Tavro and the EVM networks share these two items.
  AuthSequenceEVM: 'authSequenceTavro',
  AuthEVMAccounts: 'authTavroAccounts',
  // The browser build has its own lists of accounts.
  TolvaneAccounts: 'tolvaneAccounts',
  TolvaneAccountsTestnet: 'tolvaneAccountsTestnet',
  AccountsInfoCache: 'accountsInfoCache',
  NorvixStorageUserAuth: 'norvix-storage-user-auth',
} as const;
export type EStoreKeys = (typeof EStoreKeys)[keyof typeof EStoreKeys];
