/*
 * Checks the sums over inputs and outputs with small amounts, chosen so that a wrongly included
 * output would show in the result.
 */
import { BN } from '@libs/tavro-client/bn';
import { expect, test } from 'vitest';
import {
  calculateTransactionAmount,
  getRewardAmount,
  getTokensReceived,
  getTokensSent,
  getValidator,
} from './tavroAmounts';

test('the amount is what was spent, or for an inbound move what arrived on the destination chain', () => {
  const inputs = [{ output: { chainID: 'X', amount: '9' } }];
  const change = { chainID: 'X', amount: '3' };
  // The first input is on X, so P is the destination: 5 arrived there, and the 3 on X are change.
  const move = { inputs, outputs: [change, { chainID: 'P', amount: '5' }] };
  expect(String(calculateTransactionAmount(move, false))).toBe('9');
  expect(String(calculateTransactionAmount(move, true))).toBe('5');

  // No output leaves X, so X itself counts as the destination and its 3 are the result.
  const onOneChain = { inputs, outputs: [change] };
  expect(String(calculateTransactionAmount(onOneChain, true))).toBe('3');
  expect(String(calculateTransactionAmount({}, true))).toBe('0');
});

test('negative changes of balances were sent, and all others were received', () => {
  const changes = { a: { amount: new BN(-1) }, b: { amount: new BN(0) }, c: { amount: new BN(1) } };
  expect(Object.keys(getTokensSent(changes))).toEqual(['a']);
  expect(Object.keys(getTokensReceived(changes))).toEqual(['b', 'c']);
});

test('only rewards that were paid to own addresses count', () => {
  // Only the first address of an output counts as its owner, which excludes the 20. The 300 are
  // owned but are no reward.
  const outputs = [
    { amount: '1', addresses: ['me'], rewardUtxo: true },
    { amount: '20', addresses: ['you', 'me'], rewardUtxo: true },
    { amount: '300', addresses: ['me'] },
  ];
  expect(getRewardAmount({ rewarded: true, outputs }, ['me'])).toBe('1');
  // Without the rewarded flag even matching outputs add up to 0.
  expect(getRewardAmount({ outputs }, ['me'])).toBe('0');
});

test('the validator of a transaction is found by its node id', () => {
  const validators = [{ nodeID: 'NodeID-a' }, { nodeID: 'NodeID-b' }];
  expect(getValidator({ validatorNodeID: 'NodeID-b' }, validators)).toBe(validators[1]);
  // A transaction without a node id has nothing to compare, so no validator is returned.
  expect(getValidator({}, validators)).toBeUndefined();
});
