import { EOSIO } from './chains';

// The names of contracts, actions and permissions on the Norvix chains, and of wallets that sign there.

export const EPermissions = { active: 'active', owner: 'owner' } as const;
export type EPermissions = (typeof EPermissions)[keyof typeof EPermissions];

export const SYSTEM_CONTRACT = EOSIO;
export const SYSTEM_UPDATEAUTH_ACTION = 'updateauth';
export const SYSTEM_LINK_AUTH_ACTION = 'linkauth';
export const SYSTEM_UNLINK_AUTH_ACTION = 'unlinkauth';
export const SYSTEM_DELETE_AUTH_ACTION = 'deleteauth';

export const MSIG_CONTRACT = 'eosio.msig';
export const MSIG_PROPOSE_ACTION = 'propose';
export const MSIG_APPROVE_ACTION = 'approve';
export const MSIG_EXEC_ACTION = 'exec';

/** This contract stores an account's credentials and runs actions signed with RSA or Ethereum credentials. */
export const WA_CONTRACT = 'webauthn';
export const WA_CONTRACT_CREDS_CREATE_ACTION = 'createcred';
export const WA_CONTRACT_CREDS_DELETE_ACTION = 'deletecred';
export const WA_CONTRACT_EXEC_ACTION = 'exec';
/** The contract's own permission, which may act for accounts with RSA or Ethereum credentials. */
export const WA_CONTRACT_PERM = 'eosio.code';

/** This permission contains the account's ECC credentials, which sign with it. */
export const WA_PERM = EPermissions.active;
export const WA_PERM_PARENT = EPermissions.owner;
/**
 * This permission lists the contract's permission, so that the contract may act for the account. Actions that
 * are signed with RSA or Ethereum credentials use it.
 */
export const RSA_CODE_PERM = EPermissions.active;
export const RSA_CODE_PERM_PARENT = EPermissions.owner;
/**
 * This permission is required to call the contract's `exec`. Only the service that submits transactions signed
 * with RSA and Ethereum credentials has it.
 */
export const RSA_PUSHER_PERM = 'tolvane';
export const RSA_PUSHER_PERM_PARENT = EPermissions.active;
export const RSA_PUSHER_PERM_ACCOUNT_PERM = 'push';

export const ECC_VARIANT_TYPE = 'ecc_public_key';
export const RSA_VARIANT_TYPE = 'rsa_public_key';
export const ETH_VARIANT_TYPE = 'eth_public_key';

/**
 * The wallets that can sign for an account of the browser build. `TOLVANE` is this wallet itself. No other can
 * be connected yet: see `connectSignInKit`.
 */
export const WALLET_TYPES = { NORVIX: 'norvix', TOLVANE: 'tolvane', ANCHOR: 'anchor' } as const;
export type WalletType = (typeof WALLET_TYPES)[keyof typeof WALLET_TYPES];

/** The account that would request the log-in if the browser build connected to another wallet. */
export const LINKER = 'vuzadoz';

/**
 * The `user_presence` of a passkey that verifies its owner. The chain reads the value from each
 * signature and counts it as a part of the key, so another value would mean another key.
 */
export const USER_VERIFIED = 2;
