import type { PlainAction } from '@libs/chain-api/transactions';
import type { WalletKitTypes } from '@reown/walletkit';
import type { ResolvedSigningRequest } from '@wharfkit/signing-request';

/** The account behind a link, as far as the chain holds a profile for it. */
export interface LinkRequester {
  account?: string;
  name?: string;
  avatar?: string;
  /** It came over a link session or is signed by that account. Else anybody may have named it. */
  isProven: boolean;
}

/** What a log-in at a site proves. */
export interface IdentityProofTerms {
  /** The account or the name to which the proof is addressed. Old requests address it to nobody. */
  scope: string;
  /** As in "alice@active". */
  signer: string;
}

/** A signing link of the Norvix chain, filled in for the current account. */
export interface LinkRequest extends LinkRequester {
  kind: 'link';
  /** The site asks who the user is, and for nothing else. */
  isIdentity: boolean;
  proof?: IdentityProofTerms;
  chainId: string;
  scheme: string;
  /** What was asked for, as plain data: its kind, such as "action[]" or "identity", and its content. */
  req: [kind: string, content: unknown];
  /** Whether the request leaves it to the wallet who signs. */
  placeholders: boolean;
  resolved: ResolvedSigningRequest;
  /** Read back from the bytes that will be signed. */
  actions: PlainAction[];
  /** Images of the contracts that are called, by their accounts. */
  avatars: ReadonlyMap<string, string | undefined>;
  /** Where the requester waits for the response, or for a refusal. */
  callback?: string;
  /** When the site of a session stops waiting, in milliseconds. */
  expiresAt?: number;
  /** Leaves the scanner, whose camera would read the same code again. */
  goBack?(): void;
}

/** A site has opened the web build in a window of its own, to learn who the user is. */
export interface WebLoginRequest {
  kind: 'webLogin';
  /** The page that asks; empty when the browser does not tell. */
  url: string;
}

/** A proposal that has waited for the wallet to open comes without a verdict on its origin. */
export type WcProposalEvent = Omit<WalletKitTypes.SessionProposal, 'verifyContext'> &
  Partial<Pick<WalletKitTypes.SessionProposal, 'verifyContext'>>;
export type WcRequestEvent = WalletKitTypes.SessionRequest;

/** The two kinds of request that come over WalletConnect. */
export const EModalTypes = {
  SessionProposalModal: 'SessionProposalModal',
  SessionSignModal: 'SessionSignModal',
} as const;

/** A site wants to open a WalletConnect session. */
export interface WcProposal {
  kind: typeof EModalTypes.SessionProposalModal;
  proposalRequest: WcProposalEvent;
}

/** The site of a WalletConnect session asks for a signature, a transaction or another network. */
export interface WcRequest {
  kind: typeof EModalTypes.SessionSignModal;
  wcSignRequest: WcRequestEvent;
}

/** What the signing sheet shows. Each kind has its entry in `screens/signingRequest/kinds.ts`. */
export type SigningRequestData = LinkRequest | WebLoginRequest | WcProposal | WcRequest;

/** A site that may send signing requests to the account. */
export interface LinkSessionRecord {
  name: string;
  publicKey: string;
  network: string;
  actor: string;
  permission: string;
  lastUsed?: string;
  requestAccount?: string;
  /** Whether the site has proven, at its log-in, that this account is its own. */
  isProven?: boolean;
  avatar?: string;
  displayName?: string;
  /** Of its latest messages, so that none is taken twice. */
  nonces?: string[];
}

/** Tells a site where and for whom to leave its later requests. */
export interface LinkCallbackFields {
  link_ch: string;
  link_key: string;
  link_name: string;
}
