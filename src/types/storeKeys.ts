/**
 * The names of the items in the device's key-value storage. Their values are JSON, except that of
 * `ChainNameKey`. Two further names depend on the account: "waKeys:ACTOR" and
 * "generateauth:ACTOR:PERMISSION".
 */
export const EStoreKeys = {
  /** The store's state is saved under "persist:" and this name. */
  PersistKey: 'root',
  /** The selected network as a plain string, which the browser build also reads from local storage. */
  ChainNameKey: 'chainName',
  RecentRecipients: 'recentRecipients',
  InvitedContactsIDs: 'invitedContactsIDs',
  EncryptedPinCodeData: 'encryptedPinCodeData',
  AppSettings: 'appSettings',
  AuthSequence: 'authSequence',
  AuthSequenceTestnet: 'authSequenceTestnet',
  AuthSequenceEVM: 'authSequenceTavro',
  AuthEVMAccounts: 'authTavroAccounts',
  TolvaneAccounts: 'tolvaneAccounts',
  TolvaneAccountsTestnet: 'tolvaneAccountsTestnet',
  AccountsInfoCache: 'accountsInfoCache',
  NorvixStorageUserAuth: 'norvix-storage-user-auth',
} as const;
export type EStoreKeys = (typeof EStoreKeys)[keyof typeof EStoreKeys];
