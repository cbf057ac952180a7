// The types of service responses are defined beside the code that reads them.
export type {
  Authorizer as AuthorizerEntry,
  ChainAccount,
} from '@libs/chain-api/nodeClient';
export type { UsersInfoRow as AccountProfile } from '@libs/chain-api/profiles';
export type { PermissionLevel } from '@libs/chain-api/transactions';
export type {
  CreateAccountBody as CreateAccountParams,
  KYCAvailableFeatures,
} from '@libs/chain-api/walletServices';

/** One WebAuthn-style credential key of a Norvix account. */
export interface WaKeyRecord {
  /** The public key: "PUB_WA_…" for an ECC credential, "PUB_RSA_…" for RSA, "0x…" for Ethereum. */
  fullKey: string;
  /** The key as the credentials contract stores it. A key known only from a permission has empty strings. */
  key: {
    key: [tag: string, value: string | { modulus: string; exponent: string }];
    user_presence: number;
    rpid: string;
  };
  key_name?: string;
  /** The id by which the device finds the key, in base64url. */
  credential_id?: string;
  isEcc?: boolean;
  isRsa?: boolean;
  isEth?: boolean;
  /** True if the account's `active` permission contains the key. */
  isAccountPerm?: boolean;
  nonce?: number;
}

/** A credential key as the contract's table lists it, without the string of `fullKey`. */
export type CredentialRow = Pick<WaKeyRecord, 'key' | 'key_name' | 'credential_id' | 'nonce'>;

/** A key that a device or another wallet has just made. */
export interface DecodedKey {
  /** The kind of key, as the credentials contract names it. */
  type: string;
  serializedKey: WaKeyRecord['key']['key'][1];
  userPresence: number;
  rpid: string;
  credentialId: string;
  /** The public key as a string. */
  key: string;
  isEcc?: boolean;
  isRsa?: boolean;
  isEth?: boolean;
}

/** The place of a passkey: the device itself, or a separate security key or phone. */
export type AuthenticationMethod = 'platform' | 'cross-platform';

/** The passkey of a sign-up in the browser. All members are absent on phones, and if the user chose none. */
export interface DeviceStepResult {
  decodedKey?: DecodedKey;
  deviceName?: string;
  authenticationMethod?: AuthenticationMethod;
}

/** One account as the wallet stores it. */
export interface AuthRecord {
  /** The Norvix account name, which is empty for a key that belongs to no account. */
  actor?: string;
  permission?: string;
  /**
   * The first entry is the name under which the key store holds the account's secret. If that is not the
   * secret's Norvix public key, the public key follows. Older versions have also added X and P addresses.
   */
  keys?: string[];
  /**
   * The secret's address on the C-Chain and on all EVM networks. For a Norvix phrase a second address
   * follows: its C-Chain address on the derivation path `ENVXTavroKeyDerivation.Backup`.
   */
  addresses?: string[];
  name?: string;
  avatar?: string;
  /** In the browser build, one of `WALLET_TYPES`. */
  walletType?: string;
  /** The key with which the browser build signs. It can also be one that the user has typed in. */
  selectedWaKey?: WaKeyRecord;
  waKeys?: WaKeyRecord[];
  /** True if the user has already been asked to name the account. */
  shouldNotAskAccountName?: boolean;
}

/** The accounts of both Norvix networks. In `evm`, keys for Tavro and EVM networks, which need no account. */
export interface AuthListsByNetwork {
  norvix: AuthRecord[];
  norvixTestnet: AuthRecord[];
  evm: AuthRecord[];
}

/** A service's response when it refuses a request: a code or text, usually with a message. */
export interface ServiceError {
  error: string;
  message?: string;
}
