import type { LinkSessionRecord } from '@/types/signingRequests';

/** The channel of one account and the sites that are linked to it. Times are ISO 8601 texts. */
export interface SessionsState {
  linkId?: string;
  /** Host name of the link service. */
  linkUrl?: string;
  sessions?: LinkSessionRecord[];
  /** Secret: never saved with the store, never logged. */
  requestKey?: string;
  lastEvent?: string;
  lastEventType?: string;
  lastEventData?: string;
  lastClose?: string;
  lastCreate?: string;
  lastOpen?: string;
  lastPing?: string;
  lastMessage?: string;
}

/** By account name. */
export type SessionsByActor = Record<string, SessionsState>;

export const DEFAULT_STATE_SESSIONS: SessionsByActor = {};
