/** What the app shows of a WalletConnect session. WalletKit itself stores the whole session. */
export interface WcSession {
  topic: string;
  peer: { metadata: { name: string; url: string; icons: string[] } };
}

/** The newest session comes first. Saved with the store. */
export type WcSessionsState = WcSession[];

export const DEFAULT_STATE_WC_SESSIONS: WcSessionsState = [];
