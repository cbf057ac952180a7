/** The fields of a WalletConnect session that the app reads. The store contains the whole session. */
export interface WcSession {
  topic: string;
  peer: { metadata: { name: string; url: string; icons: string[] } };
}

/** The newest session comes first. Saved with the store. */
export type WcSessionsState = WcSession[];

export const DEFAULT_STATE_WC_SESSIONS: WcSessionsState = [];
