/** A session as the WalletConnect client gives it; the store keeps it whole. */
export interface WcSession {
  topic: string;
  peer: { metadata: { name: string; url: string; icons: string[] } };
}

/** Newest first. Saved with the store. */
export type WcSessionsState = WcSession[];

export const DEFAULT_STATE_WC_SESSIONS: WcSessionsState = [];
