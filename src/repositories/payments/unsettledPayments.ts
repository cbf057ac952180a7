import { number, object, recordOf } from '@/lib/shape';
import { loadStoredJson, saveJson } from '@/lib/storedJson';
import { ONE_HOUR } from '@/lib/time';
import { runInForeground } from '@/platform/device/appState';
import { EStoreKeys } from '@/types/storeKeys';

// When the app is closed or the page is loaded again, `payOnce` forgets its attempts. People then try again, and would pay
// twice. So the purposes of payments without a known outcome are saved.

interface UnsettledPayment {
  startedAt: number;
  /** Identifies the run of the app, or the tab of the browser, that has made the payment. */
  run: number;
  /** Whether the wallet knew its outcome. The user may not have seen it. */
  hasOutcome?: boolean;
}
type UnsettledPayments = Record<string, UnsettledPayment>;
const isUnsettledPayments = (value: unknown): value is UnsettledPayments =>
  recordOf(object({ startedAt: number, run: number }))(value);

const thisRun = Math.random();

const load = async () =>
  (await loadStoredJson(EStoreKeys.UnsettledPayments, isUnsettledPayments)) ?? {};

let changed = Promise.resolve();

/** Saves the payments after all earlier changes, so that none of them is lost. */
function change(edit: (payments: UnsettledPayments) => UnsettledPayments): Promise<void> {
  changed = changed.then(async () => saveJson(EStoreKeys.UnsettledPayments, edit(await load())));
  return changed;
}

/**
 * When the browser last began to load another page. It can draw frames of this one until the other has arrived, and a link
 * that opens a mail program looks the same. So only payments that were started later are forgotten.
 */
let leftAt = 0;
// iPhones lack the first event. The second one also comes before a page that the browser keeps for its Back button, where
// the outcome can arrive before the page is loaded again.
for (const event of ['beforeunload', 'pagehide']) {
  globalThis.addEventListener?.(event, () => {
    leftAt = Date.now();
  });
}

/** Must be called before a payment is broadcast, with the time of the press. */
export function noteUnsettled(purpose: string, startedAt: number): Promise<void> {
  return change((payments) => {
    const recent = Object.entries(payments).filter(([, p]) => startedAt - p.startedAt < ONE_HOUR);
    return { ...Object.fromEntries(recent), [purpose]: { startedAt, run: thisRun } };
  });
}

/**
 * Must be called when the outcome is known. The payment is forgotten only when the user can see the outcome: a phone can
 * end the app in the background, and a browser can be loading the page again.
 *
 * This also holds for a site's payment, even if a relay has accepted the receipt: the phone can have discarded the site's
 * page, which then asks for the money again.
 */
export function noteSettled(purpose: string): void {
  void change(({ [purpose]: payment, ...others }) =>
    payment ? { ...others, [purpose]: { ...payment, hasOutcome: true } } : others,
  );
  runInForeground(() => requestAnimationFrame(() => void forget(purpose, leftAt)));
}

/** Forgets the payment if it was started after this time. */
export const forget = (purpose: string, time = 0): Promise<void> =>
  change((payments) => {
    const { [purpose]: payment, ...others } = payments;
    return payment && payment.startedAt > time ? others : payments;
  });

/** Returns the payment that another run has made within the last hour. Its outcome cannot be looked up any more. */
export async function findUnsettledOfOtherRun(
  purpose: string,
): Promise<UnsettledPayment | undefined> {
  const payment = (await load())[purpose];
  const isRecent = payment && Date.now() - payment.startedAt < ONE_HOUR;
  return isRecent && payment.run !== thisRun ? payment : undefined;
}
