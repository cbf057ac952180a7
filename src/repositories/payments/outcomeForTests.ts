import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { expect } from 'vitest';
import { PaidEarlierError } from './payOnce';

/** What a screen tells the user after a press. */
export type Outcome = 'sent' | 'failed' | 'unknown' | 'paid earlier';

/** Reads from the promise of a payment what the user will be told, as `usePayment` does. */
export const outcomeOf = (press: Promise<unknown>): Promise<Outcome> =>
  press.then(
    () => 'sent',
    (error) => {
      if (error instanceof PaidEarlierError) return 'paid earlier';
      return error instanceof UnconfirmedError ? 'unknown' : 'failed';
    },
  );

interface PaymentUnderTest {
  /** The press of the button, of which the user expects exactly one payment. */
  press(): Promise<unknown>;
  /** Counts how often the chain has executed this payment. */
  countExecuted(): Promise<number>;
}

interface Trouble {
  /** The network accepts the first transaction and then loses it, which no wallet can see at once. */
  isLost?: boolean;
}

/**
 * Presses once while a network has one of its ordinary troubles and, unless the user was told "sent",
 * once more when the trouble is over. Fails when what the user was told is not what the chain holds.
 */
export async function expectTrueOutcomes(
  { press, countExecuted }: PaymentUnderTest,
  endTrouble: () => Promise<unknown>,
  { isLost = false }: Trouble = {},
): Promise<void> {
  const first = await outcomeOf(press());
  const executed = await countExecuted();
  if (first === 'failed') expect(executed, 'told "failed"').toBe(0);
  if (first === 'sent' && !isLost) return expect(executed, 'told "sent"').toBe(1);
  await endTrouble();
  const second = await outcomeOf(press());
  expect(['sent', 'paid earlier'], 'the second press').toContain(second);
  expect(await countExecuted(), 'after the second press').toBe(1);
}

/**
 * Makes the same payment again and again on purpose, during a trouble and after it. Fails unless the chain
 * has executed as many in the end as were called sent, and the last press was one of them.
 */
export async function expectEachSentIsPaid(
  { press, countExecuted }: PaymentUnderTest,
  endTrouble: () => Promise<unknown>,
): Promise<void> {
  const before = await countExecuted();
  const told: Outcome[] = [];
  const pressTwice = async () => {
    for (let i = 0; i < 2; i++) told.push(await outcomeOf(press()));
  };
  await pressTwice();
  await endTrouble();
  await pressTwice();
  await pressTwice();
  // "Paid earlier" tells of a payment whose outcome was unknown, or once more of one that was called sent.
  const sent = told.filter(
    (outcome, i) => outcome === 'sent' || (outcome === 'paid earlier' && told[i - 1] === 'unknown'),
  );
  expect((await countExecuted()) - before, `told ${told.join(', ')}`).toBe(sent.length);
  expect(told.at(-1)).toBe('sent');
}
