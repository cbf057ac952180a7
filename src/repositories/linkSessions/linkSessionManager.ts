import { getErrorMessage } from '@/lib/errors';
import { norvixKeyPair, parseNorvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/contractNames';
import type { LinkCallbackFields, LinkSessionRecord } from '@/types/signingRequests';
import { listenToChannel, type SocketEventType } from './channelSocket';
import type { LinkChannel, NorvixLinkSessionManagerStorage } from './managerStorage';
import { isSameSession } from './sessionRecord';

/** Older messages of a site are rejected only by their expiration. */
const MAX_REMEMBERED_NONCES = 100;

export interface LinkSessionOwner {
  storage: NorvixLinkSessionManagerStorage;
  scheme: string;
  chainId: string;
  /** Resolves when the channel is saved and will survive a restart. */
  saveChannel(): Promise<void>;
  /** Resolves when the sessions are saved. */
  saveSessions(): Promise<void>;
  onIncomingRequest(uri: string, session: LinkSessionRecord): void;
  onSocketEvent(type: SocketEventType, event: object): void;
}

/**
 * Returns the URL of a channel. Only the service of the settings may be unencrypted, which is the
 * sandbox's.
 */
const urlOf = ({ linkUrl, linkId }: LinkChannel): string =>
  `${linkUrl === DEFAULT_SERVICE ? settings.linkService : `wss://${linkUrl}`}/${linkId}`;

/** Receives the requests of the sites that are linked to one account. */
export class NorvixLinkSessionManager {
  private isWanted = false;
  private stopListening?: () => void;

  constructor(private readonly owner: LinkSessionOwner) {}

  /** Connects only if there is a linked site, so that the link service learns nothing of other wallets. */
  connect(): void {
    this.isWanted = true;
    if (this.stopListening || this.sessions().length === 0) return;
    this.stopListening = listenToChannel(urlOf(this.owner.storage), {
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
    const { storage } = this.owner;
    await this.owner.saveChannel();
    const known = this.sessions().find((other) => isSameSession(other, session));
    this.use({ ...session, nonces: known?.nonces });
    // The sessions are saved before the site is told, because the app may be closed as the user returns
    // there.
    await this.owner.saveSessions();
    if (this.isWanted) this.connect();
    return {
      link_ch: urlOf(storage).replace(/^ws/, 'http'),
      link_key: norvixKeyPair(parseNorvixPrivateKey(storage.requestKey).secret).publicKey,
      link_name: WALLET_NAME,
    };
  }

  /**
   * Returns the sessions of this network. The owner stores them together with those of the account of the
   * same name on the other Norvix network.
   */
  private sessions(): LinkSessionRecord[] {
    return this.owner.storage.sessions.filter(({ network }) => network === this.owner.chainId);
  }

  private use(session: LinkSessionRecord): void {
    const { storage } = this.owner;
    const others = storage.sessions.filter((other) => !isSameSession(other, session));
    storage.sessions = [...others, { ...session, lastUsed: new Date().toISOString() }];
  }

  private async receive(data: Uint8Array): Promise<void> {
    const { readSealedRequest } = await import('./linkMessages');
    const { senderKey, nonce, open } = readSealedRequest(data);
    // The sessions are read for every message, so that a site is blocked as soon as it is removed.
    const session = this.sessions().find(({ publicKey }) => publicKey === senderKey);
    if (!session) throw new Error('Its sender is not linked');
    const { nonces = [] } = session;
    if (nonces.includes(nonce)) throw new Error('It has come before');
    const uri = open(this.owner.storage.requestKey, this.owner.scheme);
    this.use({ ...session, nonces: [...nonces, nonce].slice(-MAX_REMEMBERED_NONCES) });
    this.owner.onIncomingRequest(uri, session);
  }
}
