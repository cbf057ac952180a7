/** One WebAuthn-style credential key of a Norvix account. */
export interface WaKeyRecord {
  /** "PUB_WA_…" for an ECC credential, "PUB_RSA_…" for RSA, "0x…" for Ethereum. */
  fullKey: string;
  /** As the credentials contract stores it; empty texts for a key known from a permission only. */
  key: {
    key: [tag: string, value: string | { modulus: string; exponent: string }];
    user_presence: number;
    rpid: string;
  };
  key_name?: string;
  isEcc?: boolean;
  isRsa?: boolean;
  isEth?: boolean;
  isAccountPerm?: boolean;
  nonce?: number;
}

/** One account as the wallet keeps it. */
export interface AuthRecord {
  /** Norvix account name; empty for a Tavro or EVM entry that is known by its key alone. */
  actor?: string;
  permission?: string;
  /** Public keys, or the names under which the key store holds the entry's secret. */
  keys?: string[];
  name?: string;
  avatar?: string;
  walletType?: string;
  selectedWaKey?: WaKeyRecord;
  waKeys?: WaKeyRecord[];
  shouldNotAskAccountName?: boolean;
}

export interface AuthListsByNetwork {
  norvix: AuthRecord[];
  norvixTestnet: AuthRecord[];
  evm: AuthRecord[];
}

export interface PermissionLevel {
  actor: string;
  permission: string;
}

export interface Authority {
  threshold: number;
  keys: { key: string; weight: number }[];
  accounts: { permission: PermissionLevel; weight: number }[];
  waits: { wait_sec: number; weight: number }[];
}

/** An account as a Norvix node describes it. */
export interface ChainAccount {
  account_name: string;
  permissions: { perm_name: string; parent: string; required_auth: Authority }[];
  voter_info?: { producers?: string[] } | null;
}

/** A row of the profile contract. */
export interface AccountProfile {
  acc: string;
  name: string;
  avatar: string;
  verified?: number | boolean;
}

export interface AuthorizerEntry {
  account_name: string;
  permission_name: string;
  authorizing_key?: string;
}

export interface CreateAccountParams {
  email: string;
  name: string;
  chainAccount: string;
  ownerPublicKey: string;
  activePublicKey: string;
  verificationCode?: string;
}

/** What a service answers when it refuses: a code or text, usually with a message. */
export interface ServiceError {
  error: string;
  message?: string;
}

export interface KYCAvailableFeatures {
  fiat?: string;
  bridge?: string;
  swap?: string;
  brim?: string;
}
