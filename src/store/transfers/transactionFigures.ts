/*
 * Derives amounts, token changes, rewards and the validator from a transaction given as inputs and
 * outputs. Amounts arrive as decimal strings and are added up as BN by reduceAmounts, so large
 * values keep their precision. The functions read their arguments without changing them.
 */
import type { BN } from '@libs/tavro-client/bn';
import type { PChainValidator } from '@/types/staking';
import { reduceAmounts } from './normalisers';

// Figures of Tavro transactions that are told as inputs and outputs. No screen shows them yet.

interface Output {
  chainID: string;
  amount: string;
  addresses?: string[];
  rewardUtxo?: boolean;
}

interface Transaction {
  inputs?: { output: Output }[];
  outputs?: Output[];
  rewarded?: boolean;
  validatorNodeID?: string;
}

/** What was spent, or for an inbound transaction what arrived on its destination chain. */
export function calculateTransactionAmount(
  { inputs = [], outputs = [] }: Transaction,
  isInbound: boolean,
): BN {
  const spent = inputs.map(({ output }) => output);
  if (!isInbound) return reduceAmounts(spent);
  const source = spent[0]?.chainID;
  // The first output on a chain other than that of the first input decides the destination. If
  // there is none, the source is used, so a transaction within X counts its outputs on X, change
  // included.
  const destination = outputs.find(({ chainID }) => chainID !== source)?.chainID ?? source;
  // With no matching output this is the shared ZERO_BN itself, so callers must not change the
  // result in place.
  return reduceAmounts(outputs.filter(({ chainID }) => chainID === destination));
}

type Changes<Change extends { amount: BN }> = Record<string, Change>;

export function forEachObj<Value>(
  map: Record<string, Value>,
  visit: (value: Value, key: string) => void,
): void {
  for (const [key, value] of Object.entries(map)) visit(value, key);
}

function pick<Change extends { amount: BN }>(changes: Changes<Change>, isSent: boolean) {
  const picked: Changes<Change> = {};
  forEachObj(changes, (change, assetId) => {
    // Zero is not negative, so an unchanged balance is picked as received.
    if (change.amount.isNeg() === isSent) picked[assetId] = change;
  });
  return picked;
}

export const getTokensSent = <Change extends { amount: BN }>(changes: Changes<Change>) =>
  pick(changes, true);

export const getTokensReceived = <Change extends { amount: BN }>(changes: Changes<Change>) =>
  pick(changes, false);

/** What the addresses earned. */
export function getRewardAmount(
  { rewarded, outputs = [] }: Transaction,
  addresses: readonly string[],
): string {
  // Only the first address counts as the owner: a reward listed for "you" and then "me" is not one
  // of "me".
  const isOwnReward = ({ rewardUtxo, addresses: owners = [] }: Output) =>
    rewardUtxo && addresses.includes(owners[0] ?? '');
  return rewarded ? reduceAmounts(outputs.filter(isOwnReward)).toString() : '0';
}

/**
 * Takes the part after the first dash, "two" for "NodeID-two", and undefined if there is no dash.
 */
const nodeOf = (id = '') => id.split('-')[1];

export function getValidator(
  { validatorNodeID }: Transaction,
  validators: readonly PChainValidator[],
): PChainValidator | undefined {
  const node = nodeOf(validatorNodeID);
  // Without the check for a missing node, undefined would equal the result for any validator whose
  // id has no dash.
  return node ? validators.find(({ nodeID }) => nodeOf(nodeID) === node) : undefined;
}
