import { EOSIO } from './chains';

// Names that are fixed on the Norvix chains, and those of the sign-in in the browser.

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

/** Keeps the credentials of an account and runs actions signed with RSA or Ethereum credentials. */
export const WA_CONTRACT = 'webauthn';
export const WA_CONTRACT_CREDS_CREATE_ACTION = 'createcred';
export const WA_CONTRACT_CREDS_DELETE_ACTION = 'deletecred';
export const WA_CONTRACT_EXEC_ACTION = 'exec';
/** The contract's own permission; accounts with RSA or Ethereum credentials let it act for them. */
export const WA_CONTRACT_PERM = 'eosio.code';

/** Holds the ECC credentials and signs with them. */
export const WA_PERM = EPermissions.active;
export const WA_PERM_PARENT = EPermissions.owner;
/** Receives the contract's permission; RSA and Ethereum credentials sign with it. */
export const RSA_CODE_PERM = EPermissions.active;
export const RSA_CODE_PERM_PARENT = EPermissions.owner;
/** Lets the pushing service, and nobody else, hand signed action lists to the contract. */
export const RSA_PUSHER_PERM = 'tolvane';
export const RSA_PUSHER_PERM_PARENT = EPermissions.active;
export const RSA_PUSHER_PERM_ACCOUNT_PERM = 'push';

export const ECC_VARIANT_TYPE = 'ecc_public_key';
export const RSA_VARIANT_TYPE = 'rsa_public_key';
export const ETH_VARIANT_TYPE = 'eth_public_key';

export const DEFAULT_TX_EXPIRE_SECONDS = 600;

export const WALLET_TYPES = { NORVIX: 'norvix', TOLVANE: 'tolvane', ANCHOR: 'anchor' } as const;
export type WalletType = (typeof WALLET_TYPES)[keyof typeof WALLET_TYPES];

/** The account that requests the sign-in of the browser build. */
export const LINKER = 'vuzadoz';
export const APP_NAME = 'Tolvane';
/** How the wallet calls itself to the sites that it is linked with. */
export const WALLET_NAME = 'Tolvane Wallet';
export const PAGE_TITLE = 'Tolvane';

/**
 * The `user_presence` of a passkey that verifies its owner. The chain reads it from each signature,
 * and takes one with another value for the signature of another key.
 */
export const USER_VERIFIED = 2;
