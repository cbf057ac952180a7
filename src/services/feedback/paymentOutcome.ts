import { runAfterTimeInFront } from '@/platform/device/appState';
import { toastOptions } from './toast';

let outcomes: Promise<unknown> = Promise.resolve();

/**
 * Must be called when the user's own payment is broadcast, and without it when the outcome is told. A site can watch the
 * account on the chain, and ask for the same payment in that moment. Its request would cover the outcome, and look like the
 * confirmation of what was just sent.
 */
export function noteRunningPayment(payment: Promise<unknown> = Promise.resolve()): void {
  const ended = payment.catch(() => {});
  outcomes = Promise.all([outcomes, ended.then(waitUntilRead)]);
}

const waitUntilRead = () =>
  new Promise<void>((resolve) => runAfterTimeInFront(toastOptions.duration, resolve));

/** Resolves when the user has had the time to read the outcomes of all payments, also of those that begin meanwhile. */
export async function whenOutcomesAreRead(): Promise<void> {
  let read: typeof outcomes | undefined;
  while (read !== outcomes) {
    read = outcomes;
    await read;
  }
}
