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

/** The most levels of lists and records in a message. Honest ones have about ten, and phones can save 511. */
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
 * Accepts only encrypted messages, requests that sites send to wallets, and responses to the wallet's own requests.
 * WalletKit checks none of this reliably, and saves ids and times of any type, with which it may not start again.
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
