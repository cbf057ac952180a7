import { type IWalletKit, WalletKit } from '@reown/walletkit';
import { Core } from '@walletconnect/core';
import { ONE_MINUTE, ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { TOLVANE_ICON_URL, TOLVANE_SHORT_URL } from '@/services/networks/endpoints';
import { config } from '@/services/networks/evmChains';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/appNames';
import { keepProposals } from './pendingProposals';

// Other files import only types of the WalletConnect library. Because the library is large, this file
// is loaded only when a wallet needs it.

export { buildApprovedNamespaces, getSdkError } from '@walletconnect/utils';

/** Long enough for mobile networks, because after a timeout a known scam looks like an unknown site. */
const VERIFY_TIMEOUT_MS = 3 * ONE_SECOND;

export async function openWalletConnectKit(): Promise<IWalletKit> {
  const core = new Core({
    projectId: config.wcProjectId,
    relayUrl: settings.walletConnect.relay,
    telemetryEnabled: false,
    logger: 'error',
  });
  // Without this the library reports each start to its maker, in spite of the option above.
  core.eventClient.init = async () => {};
  configureVerify(core.verify);
  refuseUnencrypted(core.crypto);
  ignoreFloods(core.relayer);
  forgetOldMessages(core.relayer);
  forgetOldRequests(core.history);

  const kit = await WalletKit.init({
    core,
    metadata: {
      name: WALLET_NAME,
      description: 'Your access to DeFi',
      url: TOLVANE_SHORT_URL,
      icons: [TOLVANE_ICON_URL],
    },
    // With the queue, each request would wait for a second after the response to the last one.
    signConfig: { disableRequestQueue: true },
  });
  keepProposals(kit);
  return kit;
}

/** The type of the messages that are encrypted with the key of a session or of a pairing. */
const ENCRYPTED = 0;

/**
 * WalletKit also reads messages without encryption. It ignores them if they come from the relay, but does not
 * recognise one whose text is in an array. The relay could then request payments in the name of a connected site.
 */
function refuseUnencrypted(crypto: IWalletKit['core']['crypto']): void {
  const { decode } = crypto;
  crypto.decode = async (topic, message, options) => {
    if (crypto.getPayloadType(message) !== ENCRYPTED) throw new Error('Unencrypted message');
    return decode(topic, message, options);
  };
}

/** The characters that a site may send within a minute. Short messages count as `SHORT_MESSAGE`. */
const MAX_TEXT_PER_MINUTE = 1_200_000;
const SHORT_MESSAGE = 20_000;

interface RelayMessage {
  topic: string;
  message: unknown;
}

/**
 * Ignores what a site sends beyond some 60 messages a minute. WalletKit needs so much time for each message that a
 * site could freeze the wallet, and no sheet would show which one.
 */
function ignoreFloods(relayer: IWalletKit['core']['relayer']): void {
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
 * WalletKit recognises repeated messages by their hashes. Without this it would also keep and save the text of
 * every message for as long as the session lasts. It saves all kept messages with each new one, so a site could
 * freeze the wallet with thousands of them, and no sheet would show which site.
 */
function forgetOldMessages({ messages }: IWalletKit['core']['relayer']): void {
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
 * WalletKit keeps the requests that it has refused itself for 30 days, and saves all of them with each message:
 * a site could freeze the wallet, and no sheet would show which one. WalletKit uses their parameters only to tell
 * the relay, without encryption, which transactions the user has made.
 */
function forgetOldRequests(history: IWalletKit['core']['history']): void {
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

/**
 * Sets the URL and a timeout of the service that verifies sites. WalletKit has no options for them.
 */
function configureVerify(verify: IWalletKit['core']['verify']): void {
  const host = settings.walletConnect.verify;
  Object.assign(verify, { verifyUrlV3: `${host}/v3`, getVerifyUrl: () => host });

  // If the service's key cannot be fetched, WalletKit waits for it forever, and so do all requests.
  // After the timeout the user sees an unknown site, and the next request tries again.
  const { resolve } = verify;
  verify.resolve = async (request) => {
    // The verdict can be undefined, so it is wrapped to distinguish it from a timeout.
    const verification = resolve(request).then((verdict) => ({ verdict }));
    const outcome = await waitAtMost(VERIFY_TIMEOUT_MS, verification);
    if (!outcome) {
      Object.assign(verify, { fetchPromise: undefined });
      throw new Error('The verify service does not respond');
    }
    const { verdict } = outcome;
    // WalletKit would treat a response without an origin like one with a wrong origin.
    if (verdict && typeof verdict.origin !== 'string' && verdict.isScam !== true) {
      throw new Error('The verify service names no origin');
    }
    return verdict;
  };
}
