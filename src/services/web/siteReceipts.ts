import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { number, object, recordOf } from '@/lib/shape';
import { loadStoredJson, saveJson } from '@/lib/storedJson';
import { ONE_HOUR } from '@/lib/time';
import { translate } from '@/translations/translate';
import { EStoreKeys } from '@/types/storeKeys';
import { askUser } from '../feedback/askUser';

// People press the button at a site again if the wallet was closed, the connection is lost or a node is slow. Nobody can
// tell such a request from an order that is wanted twice, except the user.

/** On a busy network a payment can wait longer than ten minutes for its block, and the site for the payment. */
const REMEMBERED_MS = ONE_HOUR;
/** Android's storage is small. Usual receipts have some hundred characters. */
const MAX_SAVED_LENGTH = 5000;

interface SitePayment {
  signedAt: number;
  /** The response to the site, which must fit into JSON. Absent if the payment has failed, or the app was closed meanwhile. */
  receipt?: unknown;
}
type SitePayments = Record<string, SitePayment>;
const isSitePayments = (value: unknown): value is SitePayments =>
  recordOf(object({ signedAt: number }))(value);

/** The payments of this run of the app, by their hashes. */
const payments: SitePayments = {};
let loading: Promise<SitePayments> | undefined;
const loadEarlierRun = () => {
  loading ??= loadStoredJson(EStoreKeys.SitePayments, isSitePayments).then((saved) => saved ?? {});
  return loading;
};

const hashOf = (payment: string) => bytesToHex(sha256(utf8ToBytes(payment)));
const isRecent = ({ signedAt }: SitePayment) => Date.now() - signedAt <= REMEMBERED_MS;

/**
 * Must be called before a signed payment is broadcast, and again with its receipt: the app may be closed before the site
 * hears of it.
 */
export async function rememberPayment(payment: string, receipt?: unknown): Promise<void> {
  payments[hashOf(payment)] = { signedAt: Date.now(), receipt };
  const recent = Object.entries({ ...(await loadEarlierRun()), ...payments })
    .filter(([, entry]) => isRecent(entry))
    .map(([hash, entry]) =>
      JSON.stringify(entry).length <= MAX_SAVED_LENGTH
        ? [hash, entry]
        : [hash, { signedAt: entry.signedAt }],
    );
  await saveJson(EStoreKeys.SitePayments, Object.fromEntries(recent));
}

/** Whether the user has said of the current request that he wants another payment. Requests are handled one by one. */
let isAnotherWanted = false;

/**
 * Must be called when the user has authorised a payment. If the same one was made a short time ago, asks whether to make
 * it again. If not, returns the receipt, which also serves as the response to the repeated request.
 */
export async function findRepeated<Receipt>(
  payment: string,
): Promise<{ receipt?: Receipt } | undefined> {
  isAnotherWanted = false;
  const hash = hashOf(payment);
  const earlierRun = await loadEarlierRun();
  const earlier = payments[hash]?.receipt ? payments[hash] : earlierRun[hash];
  if (!earlier || !isRecent(earlier)) return undefined;
  return (await wantsAnother()) ? undefined : { receipt: earlier.receipt as Receipt };
}

/** Asks whether a site may be paid again, shortly after a similar payment. For each request the user is asked only once. */
export async function wantsAnother(): Promise<boolean> {
  isAnotherWanted ||= await askUser(
    translate('signingRequest.repeated.title'),
    translate('signingRequest.repeated.text'),
    translate('buttons.continue'),
  );
  return isAnotherWanted;
}
