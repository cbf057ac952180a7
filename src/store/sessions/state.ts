import type { LinkSessionRecord } from '@/types/signingRequests';

/** The channel of one account and the sites that are linked to it. Times are ISO 8601 strings. */
export interface SessionsState {
  linkId?: string;
  /** The host name of the link service. */
  linkUrl?: string;
  sessions?: LinkSessionRecord[];
  /** A secret, which is never saved with the store and never logged. */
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

/** The channels by account name. */
export type SessionsByActor = Record<string, SessionsState>;

export const DEFAULT_STATE_SESSIONS: SessionsByActor = {};
