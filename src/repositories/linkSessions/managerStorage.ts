import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkSessionRecord } from '@/types/signingRequests';

/** The channel over which the sites of one account send their requests. */
export interface LinkChannel {
  linkId: string;
  linkUrl: string;
  /** The private key that decrypts the requests. */
  requestKey: string;
}

type SetSessions = (storage: LinkChannel & { sessions: LinkSessionRecord[] }) => void;
type GetSessions = () => LinkSessionRecord[];

/** The channel of one account and its link sessions, which are part of the store's state. */
export class NorvixLinkSessionManagerStorage {
  constructor(
    readonly channel: LinkChannel,
    private readonly setSessions: SetSessions,
    private readonly getSessions: GetSessions,
  ) {}

  /** Creates the storage of a channel that is given as JSON. */
  static unserialize(json: string, setSessions: SetSessions, getSessions: GetSessions) {
    const { linkId, linkUrl = DEFAULT_SERVICE, requestKey } = JSON.parse(json);
    const channel: LinkChannel = { linkId, linkUrl, requestKey };
    return new NorvixLinkSessionManagerStorage(channel, setSessions, getSessions);
  }

  get linkId(): string {
    return this.channel.linkId;
  }

  get linkUrl(): string {
    return this.channel.linkUrl;
  }

  get requestKey(): string {
    return this.channel.requestKey;
  }

  /** The sessions are read from the store each time, because the user may have removed a site. */
  get sessions(): LinkSessionRecord[] {
    return this.getSessions();
  }

  set sessions(sessions: LinkSessionRecord[]) {
    this.setSessions({ ...this.channel, sessions });
  }
}
