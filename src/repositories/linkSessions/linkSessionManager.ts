import { getErrorMessage } from '@/lib/errors';
import { norvixKeyPair, parseNorvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/contractNames';
import type { LinkCallbackFields, LinkSessionRecord } from '@/types/signingRequests';
import { listenToChannel, type SocketEventType } from './channelSocket';
import { isSameSession } from './sessionRecord';

/** Older messages of a site are kept out by their expiration alone. */
const REMEMBERED_NONCES = 100;

/** Where the sites of one account leave their requests, and the secret key that opens them. */
export interface LinkChannel {
  linkId: string;
  linkUrl: string;
  requestKey: string;
}

export interface LinkSessionOwner {
  channel: LinkChannel;
  scheme: string;
  chainId: string;
  getSessions(): LinkSessionRecord[];
  setSessions(sessions: LinkSessionRecord[]): void;
  /** Ends when the channel will still be known after a restart. */
  saveChannel(): Promise<void>;
  /** The same for the sessions. */
  saveSessions(): Promise<void>;
  onIncomingRequest(uri: string, session: LinkSessionRecord): void;
  onSocketEvent(type: SocketEventType): void;
}

/** Only the service of the settings can be one without encryption: the sandbox's. */
const addressOf = ({ linkUrl, linkId }: LinkChannel): string =>
  `${linkUrl === DEFAULT_SERVICE ? settings.linkService : `wss://${linkUrl}`}/${linkId}`;

/** Receives the requests of the sites that are linked to one account. */
export class NorvixLinkSessionManager {
  private isWanted = false;
  private stopListening?: () => void;

  constructor(private readonly owner: LinkSessionOwner) {}

  /** The link service does not hear of a wallet that has no linked site. */
  connect(): void {
    this.isWanted = true;
    if (this.stopListening || this.sessions().length === 0) return;
    this.stopListening = listenToChannel(addressOf(this.owner.channel), {
      onEvent: this.owner.onSocketEvent,
      onMessage: (data) =>
        this.receive(data).catch((error) =>
          debug.log('A message of the link service was dropped', getErrorMessage(error)),
        ),
    });
  }

  disconnect(): void {
    this.isWanted = false;
    this.stopListening?.();
    this.stopListening = undefined;
  }

  async addSession(session: LinkSessionRecord): Promise<LinkCallbackFields> {
    const { channel } = this.owner;
    await this.owner.saveChannel();
    const known = this.sessions().find((other) => isSameSession(other, session));
    this.use({ ...session, nonces: known?.nonces });
    // Before the site learns of it: the app may be closed as the user goes back there.
    await this.owner.saveSessions();
    if (this.isWanted) this.connect();
    return {
      link_ch: addressOf(channel).replace(/^ws/, 'http'),
      link_key: norvixKeyPair(parseNorvixPrivateKey(channel.requestKey).secret).publicKey,
      link_name: WALLET_NAME,
    };
  }

  /** An account of the test network shares its entry with its namesake on the main network. */
  private sessions(): LinkSessionRecord[] {
    return this.owner.getSessions().filter(({ network }) => network === this.owner.chainId);
  }

  private use(session: LinkSessionRecord): void {
    const others = this.owner.getSessions().filter((other) => !isSameSession(other, session));
    this.owner.setSessions([...others, { ...session, lastUsed: new Date().toISOString() }]);
  }

  private async receive(data: Uint8Array): Promise<void> {
    const { readSealedRequest } = await import('./linkMessages');
    const { senderKey, nonce, open } = readSealedRequest(data);
    // Read anew for every message, so that a site is cut off the moment it is removed.
    const session = this.sessions().find(({ publicKey }) => publicKey === senderKey);
    if (!session) throw new Error('Its sender is not linked');
    const { nonces = [] } = session;
    if (nonces.includes(nonce)) throw new Error('It has come before');
    const uri = open(this.owner.channel.requestKey, this.owner.scheme);
    this.use({ ...session, nonces: [...nonces, nonce].slice(-REMEMBERED_NONCES) });
    this.owner.onIncomingRequest(uri, session);
  }
}
