import type { PlainAction } from '@libs/chain-api/transactions';
import type { WalletKitTypes } from '@reown/walletkit';
import type { ResolvedSigningRequest } from '@wharfkit/signing-request';

/** The account that sent a signing link, with its profile if the chain has one. */
export interface LinkRequester {
  account?: string;
  name?: string;
  avatar?: string;
  /**
   * True if the account has signed this request or, in a link session, the log-in that opened the session.
   * Otherwise the account and the name may be forged.
   */
  isProven: boolean;
}

/** The content of the proof that a log-in gives to a site. */
export interface IdentityProofTerms {
  /** The account or name of the site that the proof is for. It is empty in old requests. */
  scope: string;
  /** The signer, such as "alice@active". */
  signer: string;
}

interface SiteRequest {
  /**
   * Identifies the linked site that has sent the request. Undefined if the request did not come over a
   * session, but from a link or a code that the user has opened.
   */
  site?: string;
}

/** A signing link of the Norvix chain, filled in for the current account. */
export interface LinkRequest extends LinkRequester, SiteRequest {
  kind: 'link';
  /** True if the site asks only who the user is. */
  isIdentity: boolean;
  proof?: IdentityProofTerms;
  chainId: string;
  scheme: string;
  /** The request as plain data: its kind, such as "action[]" or "identity", and its content. */
  req: [kind: string, content: unknown];
  /** True if the request lets the wallet choose the signer. */
  placeholders: boolean;
  resolved: ResolvedSigningRequest;
  /** The actions, decoded from the same bytes that will be signed. */
  actions: PlainAction[];
  /** The images of the called contracts by their accounts. */
  avatars: ReadonlyMap<string, string | undefined>;
  /** The URL that receives the response or the refusal. */
  callback?: string;
  /**
   * The time at which the site stops waiting, in milliseconds on the device's clock. Only requests over a link
   * session have it.
   */
  expiresAt?: number;
  /** Closes the scanner, which would otherwise read the same code again. */
  closeScanner?(): void;
  /** Is called when the request was carried out or rejected, so that the user can open its link again. */
  onHandled?(): void;
}

/** The request of a site that has opened the web build in a new window, to learn who the user is. */
export interface WebLoginRequest extends SiteRequest {
  kind: 'webLogin';
  /** The URL of the requesting page, which is empty if the browser does not reveal it. */
  url: string;
}

/** A proposal that arrived before the wallet was opened has no verification of its origin. */
export type WcProposalEvent = Omit<WalletKitTypes.SessionProposal, 'verifyContext'> &
  Partial<Pick<WalletKitTypes.SessionProposal, 'verifyContext'>>;
export type WcRequestEvent = WalletKitTypes.SessionRequest;

/** The two kinds of requests over WalletConnect. */
export const EModalTypes = {
  SessionProposalModal: 'SessionProposalModal',
  SessionSignModal: 'SessionSignModal',
} as const;

/** A site's request to open a WalletConnect session. */
export interface WcProposal extends SiteRequest {
  kind: typeof EModalTypes.SessionProposalModal;
  proposalRequest: WcProposalEvent;
}

/** A request in a WalletConnect session for a signature, a transaction or another network. */
export interface WcRequest extends SiteRequest {
  kind: typeof EModalTypes.SessionSignModal;
  wcSignRequest: WcRequestEvent;
}

/** The content of the signing sheet. Each kind has an entry in `screens/signingRequest/kinds.ts`. */
export type SigningRequestData = LinkRequest | WebLoginRequest | WcProposal | WcRequest;

/** A site that may send signing requests to the account. */
export interface LinkSessionRecord {
  name: string;
  publicKey: string;
  network: string;
  actor: string;
  permission: string;
  /** The channel over which the site sends its requests. */
  linkId?: string;
  lastUsed?: string;
  requestAccount?: string;
  /** True if the site proved, when the session was opened, that it owns `requestAccount`. */
  isProven?: boolean;
  avatar?: string;
  displayName?: string;
  /** The nonces of the latest messages, which are not accepted twice. */
  nonces?: string[];
}

/** These fields tell a site where to send its later requests, and for whom. */
export interface LinkCallbackFields {
  link_ch: string;
  link_key: string;
  link_name: string;
}
