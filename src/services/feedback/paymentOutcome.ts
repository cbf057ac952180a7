import { wait } from '@/lib/wait';
import { runInForeground } from '@/platform/device/appState';
import { toastOptions } from './toast';

let outcomes: Promise<unknown> = Promise.resolve();

/**
 * Must be called when the user's own payment is broadcast. A site can watch the account on the chain, and ask for the same
 * payment in that moment. Its request would cover the outcome, and look like the confirmation of what was just sent.
 */
export function noteRunningPayment(payment: Promise<unknown>): void {
  const ended = payment.catch(() => {});
  const inFront = ended.then(() => new Promise<void>(runInForeground));
  outcomes = Promise.all([outcomes, inFront.then(() => wait(toastOptions.duration))]);
}

/** Resolves when the user has had the time to read the outcomes of all running payments. */
export const whenOutcomesAreRead = (): Promise<unknown> => outcomes;
