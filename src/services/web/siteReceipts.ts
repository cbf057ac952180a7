import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { number, recordOf } from '@/lib/shape';
import { loadStoredJson, saveJson } from '@/lib/storedJson';
import { ONE_HOUR } from '@/lib/time';
import { translate } from '@/translations/translate';
import { EStoreKeys } from '@/types/storeKeys';
import { askUser } from '../feedback/askUser';

/** On a busy network a payment can wait longer than ten minutes for its block, and the site for the payment. */
const REMEMBERED_MS = ONE_HOUR;
const isRecent = (time = 0) => Date.now() - time <= REMEMBERED_MS;

type Times = Record<string, number>;
const isTimes = (value: unknown): value is Times => recordOf(number)(value);

/** When payments were authorised, by their hashes. The app may be closed before the site hears of a payment. */
const authorised: Times = {};
let loading: Promise<Times> | undefined;
const loadEarlierRun = () => {
  loading ??= loadStoredJson(EStoreKeys.SitePayments, isTimes).then((times) => times ?? {});
  return loading;
};

/**
 * Remembers what was paid for sites. People press the button at the site again if the wallet was closed, the connection
 * is lost or a node is slow. Nobody can tell such a request from an order that is wanted twice, except the user.
 */
export class SiteReceipts<Receipt> {
  private readonly entries = new Map<string, { receipt: Receipt; paidAt: number }>();

  add(payment: string, receipt: Receipt): void {
    this.entries.set(payment, { receipt, paidAt: Date.now() });
  }

  /**
   * Must be called when the user has authorised a payment. If the same one was authorised in the last minutes, asks
   * whether to make it again. If not, returns the receipt, which also serves as the response to the repeated request. An
   * earlier run of the app has left none.
   */
  async find(payment: string): Promise<{ receipt?: Receipt } | undefined> {
    const hash = bytesToHex(sha256(utf8ToBytes(payment)));
    const earlierRun = await loadEarlierRun();
    const entry = this.entries.get(payment);
    if (isRecent(entry?.paidAt) || isRecent(earlierRun[hash])) {
      const wantsAnother = await askUser(
        translate('signingRequest.confirmTransaction'),
        translate('signingRequest.repeated'),
        translate('buttons.continue'),
      );
      if (!wantsAnother) return { receipt: entry?.receipt };
    }
    delete earlierRun[hash];
    authorised[hash] = Date.now();
    const recent = Object.entries({ ...earlierRun, ...authorised }).filter(([, at]) =>
      isRecent(at),
    );
    saveJson(EStoreKeys.SitePayments, Object.fromEntries(recent));
    return undefined;
  }
}
