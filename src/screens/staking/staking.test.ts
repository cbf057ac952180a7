import { act, renderHook } from '@testing-library/react';
import Big from 'big.js';
import { expect, test } from 'vitest';
import { canConfirm, operationFor, remainingOperation } from './stakingOperation';
import { useValidatorSelectionSlots } from './useValidatorSelectionSlots';

test.each([
  ['150', '100', { type: 'stake', quantity: '50' }],
  ['0.3', '0.1', { type: 'stake', quantity: '0.2' }],
  ['900719925474.0993', '0.0001', { type: 'stake', quantity: '900719925474.0992' }],
  ['0', '100', { type: 'unstake', quantity: '100' }],
  ['100.', '100', { type: 'selectValidators' }],
  ['0', '0', { type: 'selectValidators' }],
])('for a new total of %s instead of %s, the operation is %o', (total, staked, operation) => {
  expect(operationFor(total, new Big(staked))).toEqual(operation);
});

test.each([
  ['20', { type: 'stake', quantity: '30' }],
  ['70', { type: 'selectValidators' }],
  ['-20', { type: 'stake', quantity: '50' }],
])('if the stake has meanwhile changed by %s, staking 50 becomes %o', (growth, operation) => {
  expect(remainingOperation({ type: 'stake', quantity: '50' }, new Big(growth))).toEqual(operation);
});

// Only a vote for four producers earns rewards. A user who has such a vote can stake more without voting.
test.each([
  ['stake', 'no rewards', [4]],
  ['stake', 'rewards', [0, 4]],
  ['selectValidators', 'rewards', [4]],
] as const)(
  '"%s" of a user whose vote earns %s can be confirmed with %j chosen validators',
  (type, earned, counts) => {
    const isQualified = earned === 'rewards';
    const allowed = [0, 1, 2, 3, 4, 5].filter((count) => canConfirm({ type }, count, isQualified));
    expect(allowed).toEqual(counts);
  },
);

test('the slots show the first four votes for existing producers, until the user changes one', () => {
  const producers = [...'abcdef'].map((owner) => ({ owner }));
  const { result, rerender } = renderHook((votes) => useValidatorSelectionSlots(votes, producers), {
    initialProps: ['gone', ...'edcba'],
  });
  const owners = () => result.current.validatorSlots.map((slot) => slot?.owner ?? '-').join('');
  expect(owners()).toBe('edcb');
  rerender(['a']);
  expect(owners()).toBe('a---');
  act(() => result.current.fillSlot(2, { owner: 'b' }));
  rerender(['b', 'c']); // Votes that load now are ignored. Otherwise b would have two slots.
  expect(owners()).toBe('a-b-');
});
