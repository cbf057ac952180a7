/**
 * Names of the items in the device's key-value storage. Values are JSON, but for `ChainNameKey`.
 * Two more are formed at run time: "waKeys:ACTOR" and "generateauth:ACTOR:PERMISSION".
 */
export const EStoreKeys = {
  /** The saved state of the store lies under "persist:" and this name. */
  PersistKey: 'root',
  /** The selected network as bare text; the browser build also reads it from local storage. */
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
