import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { expect } from 'vitest';
import { PaidEarlierError } from './payOnce';

/** The message that a screen shows after a press. */
export type Outcome = 'sent' | 'failed' | 'unknown' | 'paid earlier';

/** Returns the message for the result of a payment, as `usePayment` does. */
export const outcomeOf = (press: Promise<unknown>): Promise<Outcome> =>
  press.then(
    () => 'sent',
    (error) => {
      if (error instanceof PaidEarlierError) return 'paid earlier';
      return error instanceof UnconfirmedError ? 'unknown' : 'failed';
    },
  );

interface PaymentUnderTest {
  /** Presses the button. The user expects exactly one payment from it. */
  press(): Promise<unknown>;
  /** Returns how often the chain has executed this payment. */
  countExecuted(): Promise<number>;
}

interface Fault {
  /**
   * Whether the network accepts the first transaction and then loses it, which no wallet can see at once. The
   * user may then be told "sent", and presses again.
   */
  isDropped?: boolean;
}

/**
 * Presses once during one of the ordinary faults of a network and, unless the user was told "sent", once
 * more when the fault is over. Fails if a message differs from what the chain has executed.
 */
export async function expectTrueOutcomes(
  { press, countExecuted }: PaymentUnderTest,
  endFault: () => Promise<unknown>,
  { isDropped = false }: Fault = {},
): Promise<void> {
  const first = await outcomeOf(press());
  const executed = await countExecuted();
  if (first === 'failed') expect(executed, 'the user was told "failed"').toBe(0);
  if (first === 'sent' && !isDropped) return expect(executed, 'the user was told "sent"').toBe(1);
  await endFault();
  const second = await outcomeOf(press());
  expect(['sent', 'paid earlier'], 'the second press').toContain(second);
  expect(await countExecuted(), 'after the second press').toBe(1);
}

/**
 * Makes the same payment repeatedly on purpose, during a fault and after it. Fails unless the chain has
 * executed as many payments as were reported as sent, and the last press was one of them.
 */
export async function expectEachSentIsPaid(
  { press, countExecuted }: PaymentUnderTest,
  endFault: () => Promise<unknown>,
): Promise<void> {
  const before = await countExecuted();
  const told: Outcome[] = [];
  const pressTwice = async () => {
    for (let i = 0; i < 2; i++) told.push(await outcomeOf(press()));
  };
  await pressTwice();
  await endFault();
  await pressTwice();
  await pressTwice();
  // "Paid earlier" after "unknown" reports that payment for the first time. Otherwise the payment was already
  // reported as sent, and does not count again.
  const sent = told.filter(
    (outcome, i) => outcome === 'sent' || (outcome === 'paid earlier' && told[i - 1] === 'unknown'),
  );
  expect((await countExecuted()) - before, `told ${told.join(', ')}`).toBe(sent.length);
  expect(told.at(-1)).toBe('sent');
}
