// What the chain and the wallet's services answer is described where it is read.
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
  /** "PUB_WA_…" for an ECC credential, "PUB_RSA_…" for RSA, "0x…" for Ethereum. */
  fullKey: string;
  /** As the credentials contract stores it; empty texts for a key known from a permission only. */
  key: {
    key: [tag: string, value: string | { modulus: string; exponent: string }];
    user_presence: number;
    rpid: string;
  };
  key_name?: string;
  /** By which the device finds the key; base64url, as browsers write it. */
  credential_id?: string;
  isEcc?: boolean;
  isRsa?: boolean;
  isEth?: boolean;
  isAccountPerm?: boolean;
  nonce?: number;
}

/** A credential key as the contract's table lists it. Its text form has to be made from that. */
export type CredentialRow = Pick<WaKeyRecord, 'key' | 'key_name' | 'credential_id' | 'nonce'>;

/** A key that a device or an outside wallet has just made. */
export interface DecodedKey {
  /** The kind, as the credentials contract names it. */
  type: string;
  serializedKey: WaKeyRecord['key']['key'][1];
  userPresence: number;
  rpid: string;
  credentialId: string;
  /** The whole text of the public key. */
  key: string;
  isEcc?: boolean;
  isRsa?: boolean;
  isEth?: boolean;
}

/** Where a passkey lives: in the device itself, or in a security key or phone beside it. */
export type AuthenticationMethod = 'platform' | 'cross-platform';

/** The passkey of a sign-up in the browser. Empty on phones, and for a user who chose to have none. */
export interface DeviceStepResult {
  decodedKey?: DecodedKey;
  deviceName?: string;
  authenticationMethod?: AuthenticationMethod;
}

/** One account as the wallet keeps it. */
export interface AuthRecord {
  /** Norvix account name; empty for a Tavro or EVM entry that is known by its key alone. */
  actor?: string;
  permission?: string;
  /** Public keys, or the names under which the key store holds the entry's secret. */
  keys?: string[];
  /**
   * The addresses that the secret opens on the C-Chain and the EVM networks: the first on Tavro's
   * default derivation path and on all EVM networks, the second on Tavro's other path.
   */
  addresses?: string[];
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

/** What a service answers when it refuses: a code or text, usually with a message. */
export interface ServiceError {
  error: string;
  message?: string;
}
