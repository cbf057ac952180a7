import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkSessionRecord } from '@/types/signingRequests';

/** Where the sites of one account leave their requests, and the secret key that opens them. */
export interface LinkChannel {
  linkId: string;
  linkUrl: string;
  requestKey: string;
}

type SetSessions = (storage: LinkChannel & { sessions: LinkSessionRecord[] }) => void;
type GetSessions = () => LinkSessionRecord[];

/** The channel of a link-session manager and its sessions, which its owner keeps. */
export class NorvixLinkSessionManagerStorage {
  constructor(
    readonly channel: LinkChannel,
    private readonly setSessions: SetSessions,
    private readonly getSessions: GetSessions,
  ) {}

  /** Reads the JSON of what the owner has kept. */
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

  /** Read anew each time: the user removes sites in the owner's list. */
  get sessions(): LinkSessionRecord[] {
    return this.getSessions();
  }

  set sessions(sessions: LinkSessionRecord[]) {
    this.setSessions({ ...this.channel, sessions });
  }
}
