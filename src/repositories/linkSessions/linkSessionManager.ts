import { getErrorMessage } from '@/lib/errors';
import { norvixKeyPair, parseNorvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/appNames';
import type { LinkCallbackFields, LinkSessionRecord } from '@/types/signingRequests';
import { listenToChannel, type SocketEventType } from './channelSocket';
import { createChannel } from './channelStore';
import type { SealedRequest } from './linkMessages';
import type { LinkChannel, NorvixLinkSessionManagerStorage } from './managerStorage';
import { isSameSession } from './sessionRecord';

/**
 * The number of nonces that are kept for each site, to reject repeated messages. Older messages have usually
 * expired.
 */
const MAX_REMEMBERED_NONCES = 100;

export interface LinkSessionOptions {
  storage: NorvixLinkSessionManagerStorage;
  scheme: string;
  chainId: string;
  /** Resolves when the channel will survive a restart of the app. */
  saveChannel(): Promise<void>;
  /** Resolves when the sessions are saved. */
  saveSessions(): Promise<void>;
  /** Resolves when the request has been read. The next message waits for this. */
  onIncomingRequest(uri: string, session: LinkSessionRecord): Promise<void>;
  onSocketEvent(type: SocketEventType, event: object): void;
}

/** Returns the URL of a channel. Only the service in the settings can be unencrypted, as in the sandbox. */
const urlOf = ({ linkUrl, linkId }: LinkChannel): string =>
  `${linkUrl === DEFAULT_SERVICE ? settings.linkService : `wss://${linkUrl}`}/${linkId}`;

/** Receives the requests of the sites that are linked to one account. */
export class NorvixLinkSessionManager {
  private isEnabled = false;
  private stopListening?: () => void;
  /**
   * Contains a promise for each site, by its key, that resolves when all its messages so far have been handled. They
   * are handled one after the other: a site that sends hundreds at once would otherwise freeze the wallet, and the
   * user could not disconnect it. Other sites do not wait for them.
   */
  private readonly handled = new Map<string, Promise<void>>();

  constructor(private readonly options: LinkSessionOptions) {}

  /** Connects only if a site is linked, so that the link service learns nothing of wallets without sites. */
  connect(): void {
    this.isEnabled = true;
    if (this.stopListening || this.sessions().length === 0) return;
    this.stopListening = listenToChannel(urlOf(this.options.storage), {
      onEvent: this.options.onSocketEvent,
      onMessage: (data) => void this.receive(data).catch(logDrop),
    });
  }

  disconnect(): void {
    this.isEnabled = false;
    this.stopListening?.();
    this.stopListening = undefined;
  }

  async addSession(session: LinkSessionRecord): Promise<LinkCallbackFields> {
    const { storage } = this.options;
    if (storage.sessions.length === 0) {
      // A site that the user has removed still knows the old channel, and could fetch the requests of this one.
      this.stopListening?.();
      this.stopListening = undefined;
      storage.channel = createChannel(storage.linkUrl);
    }
    await this.options.saveChannel();
    const known = this.sessions().find((other) => isSameSession(other, session));
    this.storeAsLastUsed({ ...session, nonces: known?.nonces });
    // The sessions are saved before the site gets its response, because the app may be closed when the user
    // returns to the site.
    await this.options.saveSessions();
    if (this.isEnabled) this.connect();
    return {
      link_ch: urlOf(storage).replace(/^ws/, 'http'),
      link_key: norvixKeyPair(parseNorvixPrivateKey(storage.requestKey).secret).publicKey,
      link_name: WALLET_NAME,
    };
  }

  /**
   * Returns the sessions of this network. The storage also contains those of the account with the same name
   * on the other Norvix network.
   */
  private sessions(): LinkSessionRecord[] {
    return this.options.storage.sessions.filter(({ network }) => network === this.options.chainId);
  }

  private storeAsLastUsed(session: LinkSessionRecord): void {
    const { storage } = this.options;
    const others = storage.sessions.filter((other) => !isSameSession(other, session));
    storage.sessions = [...others, { ...session, lastUsed: new Date().toISOString() }];
  }

  private async receive(data: Uint8Array): Promise<void> {
    const { readSealedRequest } = await import('./linkMessages');
    const message = readSealedRequest(data);
    const { senderKey } = message;
    this.requireSession(senderKey);
    const earlier = this.handled.get(senderKey) ?? Promise.resolve();
    this.handled.set(
      senderKey,
      earlier.then(() => this.handle(message, data.length)).catch(logDrop),
    );
  }

  /** The sessions are read again for each message, so that a site is blocked as soon as the user removes it. */
  private requireSession(senderKey: string): LinkSessionRecord {
    const session = this.sessions().find(({ publicKey }) => publicKey === senderKey);
    if (!session) throw new Error('The sender is not a linked site');
    return session;
  }

  private async handle({ senderKey, nonce, open }: SealedRequest, bytes: number): Promise<void> {
    const session = this.requireSession(senderKey);
    // Only messages of linked sites are reported, because each report updates the store. A site that the user has
    // removed still knows the channel, and could freeze the wallet with thousands of messages.
    this.options.onSocketEvent('onmessage', { bytes });
    const { nonces = [] } = session;
    if (nonces.includes(nonce)) throw new Error('The message has already been received');
    const uri = open(this.options.storage.requestKey, this.options.scheme);
    this.storeAsLastUsed({ ...session, nonces: [...nonces, nonce].slice(-MAX_REMEMBERED_NONCES) });
    await this.options.onIncomingRequest(uri, session);
  }
}

const logDrop = (error: unknown) =>
  debug.log('A message of the link service was dropped', getErrorMessage(error));
