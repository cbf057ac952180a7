import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { ONE_MINUTE } from '@/lib/time';

type Core = IWalletKit['core'];

/** Limits how many messages WalletKit handles, keeps and saves for each session, since it has no limits of its own. */
export function limitMessages({ relayer, history }: Core): void {
  ignoreFloods(relayer);
  forgetOldMessages(relayer);
  forgetOldRequests(history);
}

/** The characters that a site may send within a minute. Short messages count as `SHORT_MESSAGE`. */
const MAX_TEXT_PER_MINUTE = 1_200_000;
const SHORT_MESSAGE = 20_000;

interface RelayMessage {
  topic: string;
  message: unknown;
}

/** Ignores what a site sends beyond some 60 messages a minute, since WalletKit needs much time for each message. */
function ignoreFloods(relayer: Core['relayer']): void {
  const received = new Map<string, number>();
  let currentMinute = 0;
  const { shouldIgnoreMessageEvent } = relayer as unknown as {
    shouldIgnoreMessageEvent(message: RelayMessage): Promise<boolean>;
  };
  Object.assign(relayer, {
    async shouldIgnoreMessageEvent(event: RelayMessage): Promise<boolean> {
      const minute = Math.floor(Date.now() / ONE_MINUTE);
      if (minute !== currentMinute) received.clear();
      currentMinute = minute;
      const { length } = String(event.message);
      const total = (received.get(event.topic) ?? 0) + Math.max(length, SHORT_MESSAGE);
      received.set(event.topic, total);
      return total > MAX_TEXT_PER_MINUTE || shouldIgnoreMessageEvent.call(relayer, event);
    },
  });
}

/** The number of messages that are kept for each session. */
const MAX_KEPT_MESSAGES = 200;

function deleteOldest(messages: Record<string, string> = {}): void {
  for (const hash of Object.keys(messages).slice(0, -MAX_KEPT_MESSAGES)) delete messages[hash];
}

/**
 * WalletKit recognises repeated messages by their hashes. Without this it would also keep the text of every message
 * for as long as the session lasts, and save all of them with each new one.
 */
function forgetOldMessages({ messages }: Core['relayer']): void {
  const { set } = messages;
  messages.set = (topic, ...message) => {
    const earlier = messages.get(topic);
    deleteOldest(earlier);
    for (const hash of Object.keys(earlier)) earlier[hash] = '';
    deleteOldest(messages.messagesWithoutClientAck.get(topic));
    return set(topic, ...message);
  };
}

/**
 * WalletKit keeps the requests that it has refused itself for 30 days, and saves all of them with each message. It uses
 * their parameters only to tell the relay, without encryption, which transactions the user has made.
 */
function forgetOldRequests(history: Core['history']): void {
  const { set } = history;
  history.set = (topic, request, chainId) => {
    // A site chooses these two as well, and real ones are short.
    if (JSON.stringify([request.id, request.method]).length > 200) return;
    // A request that still waits is not deleted, since the wallet could no longer respond to it.
    const settled = history.values.filter(
      ({ topic: session, request: { method }, response }) =>
        session === topic && (response || method !== 'wc_sessionRequest'),
    );
    for (const { id } of settled.slice(0, -MAX_KEPT_MESSAGES)) history.records.delete(id);
    set(topic, { ...request, params: {} }, chainId);
  };
}

interface SiteMessage {
  topic: string;
  payload: { method: string };
}

/**
 * Lets the messages of a site wait only for its own earlier ones. WalletKit handles those of all sites one by one, and
 * waits for the network at each.
 */
export function separateSites(kit: IWalletKit): void {
  const engine = kit.engine.signClient.engine as unknown as Record<
    'onRelayEventRequest' | 'processRequest',
    (message: SiteMessage) => Promise<void>
  >;
  const handled = new Map<string, Promise<void>>();
  // WalletKit waits for this promise, and repeats the message at the next start if the app is closed before.
  engine.onRelayEventRequest = (message) => {
    const earlier = handled.get(message.topic) ?? Promise.resolve();
    const handling = earlier
      .then(() => engine.processRequest(message))
      .catch((error) => debug.log('A message was not handled', getErrorMessage(error)));
    handled.set(message.topic, handling);
    return handling;
  };
}
