import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkSessionRecord } from '@/types/signingRequests';

/** The channel for the requests of one account's sites, with the secret key that decrypts them. */
export interface LinkChannel {
  linkId: string;
  linkUrl: string;
  requestKey: string;
}

type SetSessions = (storage: LinkChannel & { sessions: LinkSessionRecord[] }) => void;
type GetSessions = () => LinkSessionRecord[];

/** The channel of a link-session manager, and its sessions, which are stored by the owner. */
export class NorvixLinkSessionManagerStorage {
  constructor(
    readonly channel: LinkChannel,
    private readonly setSessions: SetSessions,
    private readonly getSessions: GetSessions,
  ) {}

  /** Restores an instance from the JSON that the owner has saved. */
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

  /** The sessions are read each time, because the user removes sites in the owner's list. */
  get sessions(): LinkSessionRecord[] {
    return this.getSessions();
  }

  set sessions(sessions: LinkSessionRecord[]) {
    this.setSessions({ ...this.channel, sessions });
  }
}
