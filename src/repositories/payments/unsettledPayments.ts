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
}
type UnsettledPayments = Record<string, UnsettledPayment>;
const isUnsettledPayments = (value: unknown): value is UnsettledPayments =>
  recordOf(object({ startedAt: number, run: number }))(value);

const thisRun = Math.random();

const load = async () =>
  (await loadStoredJson(EStoreKeys.UnsettledPayments, isUnsettledPayments)) ?? {};

/** Must be called before a payment is broadcast. */
export async function noteUnsettled(purpose: string): Promise<void> {
  const startedAt = Date.now();
  const recent = Object.entries(await load()).filter(([, p]) => startedAt - p.startedAt < ONE_HOUR);
  const payments = { ...Object.fromEntries(recent), [purpose]: { startedAt, run: thisRun } };
  await saveJson(EStoreKeys.UnsettledPayments, payments);
}

/**
 * Must be called when the outcome is known. The payment is forgotten only when the user can see the outcome: a phone can
 * end the app in the background, and a page that is being loaded again draws no more frames.
 */
export const noteSettled = (purpose: string): void =>
  runInForeground(() => requestAnimationFrame(() => void forget(purpose)));

async function forget(purpose: string): Promise<void> {
  const { [purpose]: settled, ...others } = await load();
  if (settled) await saveJson(EStoreKeys.UnsettledPayments, others);
}

/** Tells once whether another run has made such a payment within the last hour, without learning its outcome. */
export async function takeUnsettledOfOtherRun(purpose: string): Promise<boolean> {
  const payment = (await load())[purpose];
  if (!payment || payment.run === thisRun) return false;
  await forget(purpose);
  return Date.now() - payment.startedAt < ONE_HOUR;
}
