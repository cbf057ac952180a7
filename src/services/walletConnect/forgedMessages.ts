import { isObject } from '@libs/http/isObject';
import type { IWalletKit } from '@reown/walletkit';

/** The type of the messages that are encrypted with the key of a session or of a pairing. */
const ENCRYPTED = 0;

const REQUESTS_OF_SITES: unknown[] = [
  'wc_pairingDelete',
  'wc_pairingPing',
  'wc_sessionPropose',
  'wc_sessionRequest',
  'wc_sessionPing',
  'wc_sessionExtend',
  'wc_sessionDelete',
];

/** The requests of the wallet to which sites respond. */
const REQUESTS_OF_WALLET = ['wc_sessionSettle', 'wc_sessionUpdate', 'wc_sessionEvent'];

/** The most levels of lists and records in a message. Honest ones have about ten. */
const MAX_LEVELS = 30;

const isNestedTooDeeply = (value: unknown, level = 1): boolean =>
  isObject(value) &&
  (level > MAX_LEVELS ||
    Object.values(value).some((member) => isNestedTooDeeply(member, level + 1)));

interface Expiring {
  expiryTimestamp?: unknown;
}

interface Message {
  id?: unknown;
  /** Only requests have one. */
  method?: unknown;
  params?: Expiring & { request?: Expiring };
}

/**
 * Refuses what no honest site sends to a wallet. WalletKit checks little of it:
 * - It reads messages without encryption. It ignores them if they come from the relay, but does not recognise one
 *   whose text is in an array. The relay could then request payments in the name of a connected site.
 * - It accepts a site's response to the site's own request. A response to a ping ends the app, and with one to a
 *   proposal a site can open a session that the user has refused.
 * - It saves new keys for each request for one-click authentication, which this wallet does not offer.
 * - It saves ids and expiry times of any type. Some later end the app some seconds after each start, or prevent
 *   WalletKit from starting again.
 * - It saves all open requests in one list. Phones read 511 levels of JSON and write as many. With a request that has
 *   this many nothing could be saved any more, and no request of any site would appear.
 */
export function refuseForgedMessages({ crypto, history }: IWalletKit['core']): void {
  const { decode } = crypto;

  function isHonest({ id, method, params }: Message): boolean {
    if (typeof id !== 'number') return false;
    if (method === undefined) {
      return REQUESTS_OF_WALLET.includes(history.records.get(id)?.request.method ?? '');
    }
    // WalletKit treats null like a time that is left out.
    const times = [params?.expiryTimestamp ?? 0, params?.request?.expiryTimestamp ?? 0];
    return REQUESTS_OF_SITES.includes(method) && times.every((time) => typeof time === 'number');
  }

  crypto.decode = async (topic, message, options) => {
    if (crypto.getPayloadType(message) !== ENCRYPTED) throw new Error('Unencrypted message');
    const payload = await decode(topic, message, options);
    if (!isHonest(payload as Message) || isNestedTooDeeply(payload))
      throw new Error('Forged message');
    return payload;
  };
}
