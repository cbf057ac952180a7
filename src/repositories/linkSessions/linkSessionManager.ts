import { getErrorMessage } from '@/lib/errors';
import { randomUuid } from '@/lib/uuid';
import { wait } from '@/lib/wait';
import { norvixKeyPair, parseNorvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/appNames';
import type { LinkCallbackFields, LinkSessionRecord } from '@/types/signingRequests';
import { listenToChannel, type SocketEventType } from './channelSocket';
import type { SealedRequest } from './linkMessages';
import type { LinkChannel, NorvixLinkSessionManagerStorage } from './managerStorage';
import { isSameSession, siteOf } from './sessionRecord';

/**
 * The number of nonces that are kept for each site, to reject repeated messages. Older messages have usually
 * expired.
 */
const MAX_REMEMBERED_NONCES = 100;

/** The maximum pause after a message that was dropped. It may have waited for a slow node, and others may be expected. */
const MAX_PAUSE_MS = 2000;

/** Each log-in opens a session, with a channel that the wallet listens to. Of each site, the last ones are kept. */
const MAX_SESSIONS_OF_SITE = 5;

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
const urlOf = ({ linkUrl, linkId }: Pick<LinkChannel, 'linkUrl' | 'linkId'>): string =>
  `${linkUrl === DEFAULT_SERVICE ? settings.linkService : `wss://${linkUrl}`}/${linkId}`;

/** Receives the requests of the sites that are linked to one account. */
export class NorvixLinkSessionManager {
  private isEnabled = false;
  /** The functions that stop listening, by the URLs of the channels. */
  private readonly channels = new Map<string, () => void>();
  /**
   * Contains a promise for each site, by its key, that resolves when all its messages so far have been handled. They
   * are handled one after the other: a site that sends hundreds at once would otherwise freeze the wallet, and the
   * user could not disconnect it. Other sites do not wait for them.
   */
  private readonly handled = new Map<string, Promise<void>>();

  constructor(private readonly options: LinkSessionOptions) {}

  /** Listens only to the channels of linked sites. */
  connect(): void {
    this.isEnabled = true;
    for (const url of this.sessions().map(this.channelOf)) {
      if (this.channels.has(url)) continue;
      const stopListening = listenToChannel(url, {
        onEvent: this.options.onSocketEvent,
        onMessage: (data) => void this.receive(data).catch(logDrop),
      });
      this.channels.set(url, stopListening);
    }
  }

  disconnect(): void {
    this.isEnabled = false;
    for (const stopListening of this.channels.values()) stopListening();
    this.channels.clear();
  }

  /** Sites that were linked by older versions share the channel of the account. */
  private readonly channelOf = ({ linkId }: LinkSessionRecord): string => {
    const { storage } = this.options;
    return urlOf({ linkUrl: storage.linkUrl, linkId: linkId ?? storage.linkId });
  };

  async addSession(session: LinkSessionRecord): Promise<LinkCallbackFields> {
    const { storage } = this.options;
    await this.options.saveChannel();
    const known = this.sessions().find((other) => isSameSession(other, session));
    // From a common channel, a site could fetch the requests of another, and send its own when the user expects them.
    // The site's name says nothing, because anybody can claim it.
    const linkId = known?.linkId ?? randomUuid();
    const linked = { ...session, linkId, nonces: known?.nonces };
    this.storeAsLastUsed(linked);
    // The sessions are saved before the site gets its response, because the app may be closed when the user
    // returns to the site.
    await this.options.saveSessions();
    if (this.isEnabled) this.connect();
    return {
      link_ch: this.channelOf(linked).replace(/^ws/, 'http'),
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
    const ofSite = others.filter(
      (other) => other.network === session.network && siteOf(other) === siteOf(session),
    );
    const dropped = ofSite.slice(0, -(MAX_SESSIONS_OF_SITE - 1));
    const kept = others.filter((other) => !dropped.includes(other));
    storage.sessions = [...kept, { ...session, lastUsed: new Date().toISOString() }];
  }

  private async receive(data: Uint8Array): Promise<void> {
    const { readSealedRequest } = await import('./linkMessages');
    const message = readSealedRequest(data);
    const { senderKey } = message;
    this.requireSession(senderKey);
    const earlier = this.handled.get(senderKey) ?? Promise.resolve();
    const handle = async () => {
      const startedAt = Date.now();
      try {
        await this.handle(message, data.length);
      } catch (error) {
        logDrop(error);
        // A small message can take a second to read. A site that sends many must leave the app half of its time.
        await wait(Math.min(Date.now() - startedAt, MAX_PAUSE_MS));
      }
    };
    this.handled.set(senderKey, earlier.then(handle));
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
