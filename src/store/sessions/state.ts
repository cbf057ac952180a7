import type { LinkSessionRecord } from '@/types/signingRequests';

/**
 * The sites that are linked to one account, and the channel over which they send requests. Times are
 * ISO 8601 strings.
 */
export interface SessionsState {
  linkId?: string;
  /** The host name of the link service. */
  linkUrl?: string;
  sessions?: LinkSessionRecord[];
  /** The private key that decrypts the requests. It is never saved with the store and never logged. */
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

/** The linked sites and the channel of each account, by its name. */
export type SessionsByActor = Record<string, SessionsState>;

export const DEFAULT_STATE_SESSIONS: SessionsByActor = {};
