/*
 * Checks amounts, rewards, token changes and the search for a validator on hand-made transactions.
 * One pair of inputs is combined with different outputs, so the results differ only by where the
 * coins went.
 */
import { BN } from '@libs/tavro-client/bn';
import { expect, test } from 'vitest';
import {
  calculateTransactionAmount,
  getRewardAmount,
  getTokensReceived,
  getTokensSent,
  getValidator,
} from './transactionFigures';

const out = (chainID: string, amount: string, owner = 'me', rewardUtxo = false) => ({
  ...{ chainID, amount, addresses: [owner], rewardUtxo },
});

test('the amount of a transaction, and what it earned', () => {
  const inputs = [{ output: out('X', '70') }, { output: out('X', '40') }];
  const moved = { inputs, outputs: [out('X', '9'), out('P', '100')] };
  const stayed = { inputs, outputs: [out('X', '9'), out('X', '100', 'me', true)] };
  const amounts = [
    calculateTransactionAmount(moved, false),
    calculateTransactionAmount(moved, true),
    calculateTransactionAmount(stayed, true),
    calculateTransactionAmount({ inputs }, true),
  ];
  // The inputs give 70 + 40 = 110. After the move only the 100 on P count; if all stays on X, 9 +
  // 100 = 109 do. No outputs give 0.
  expect(amounts.map(String)).toEqual(['110', '100', '109', '0']);
  expect(getRewardAmount({ ...stayed, rewarded: true }, ['me'])).toBe('100');
  expect(getRewardAmount({ ...stayed, rewarded: true }, ['you'])).toBe('0');
  expect(getRewardAmount(stayed, ['me'])).toBe('0');
});

test('tokens that left and that came, and the validator of a stake', () => {
  // The zero belongs to the received ones, so each change lands in exactly one of the two results.
  const changes = { a: { amount: new BN(-1) }, b: { amount: new BN(0) }, c: { amount: new BN(2) } };
  expect(Object.keys(getTokensSent(changes))).toEqual(['a']);
  expect(Object.keys(getTokensReceived(changes))).toEqual(['b', 'c']);

  // Needed only to complete the validator type, as the search reads nothing but nodeID.
  const figures = { endTime: '1', stakeAmount: '1', delegationFee: '2', uptime: '1' };
  const validators = ['NodeID-one', 'NodeID-two'].map((nodeID) => ({ nodeID, ...figures }));
  expect(getValidator({ validatorNodeID: 'NodeID-two' }, validators)).toBe(validators[1]);
  // An id without a dash has no part to compare, even if its text equals the end of a known id.
  expect(getValidator({ validatorNodeID: 'two' }, validators)).toBeUndefined();
});
