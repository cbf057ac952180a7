import type { BN } from '@libs/tavro-client/bn';
import { withoutChain } from '@libs/tavro-client/kit/history';
import { ZERO_BN } from '@/lib/numbers/values';
import { reduceAmounts } from './normalisers';

// Sums over the inputs and outputs of a Tavro transaction, in base units. No screen uses these functions.

interface Output {
  amount?: string;
  chainID?: string;
  addresses?: string[];
  rewardUtxo?: boolean;
}

interface Transaction {
  inputs?: { output: Output }[];
  outputs?: Output[];
  rewarded?: boolean;
  validatorNodeID?: string;
}

/** Returns the amount that was spent, or with `isInbound` the one that arrived on the destination chain. */
export function calculateTransactionAmount(
  { inputs = [], outputs = [] }: Transaction,
  isInbound: boolean,
): BN {
  if (!isInbound) return reduceAmounts(inputs.map(({ output }) => output));
  const source = inputs[0]?.output.chainID;
  const destination = outputs.find(({ chainID }) => chainID !== source)?.chainID ?? source;
  return reduceAmounts(outputs.filter(({ chainID }) => chainID === destination));
}

export function forEachObj<Value>(
  map: Readonly<Record<string, Value>>,
  visit: (value: Value, key: string) => void,
): void {
  for (const [key, value] of Object.entries(map)) visit(value, key);
}

const pickByAmount =
  (isWanted: (amount: BN) => boolean) =>
  <Change extends { amount: BN }>(changes: Readonly<Record<string, Change>>) => {
    const picked: Record<string, Change> = {};
    forEachObj(changes, (change, assetId) => {
      if (isWanted(change.amount)) picked[assetId] = change;
    });
    return picked;
  };

// The parameter of both functions contains the changes of balances by asset id.
export const getTokensSent = pickByAmount((amount) => amount.lt(ZERO_BN));
export const getTokensReceived = pickByAmount((amount) => !amount.lt(ZERO_BN));

/** Sums up the rewards that were paid to the addresses `own`. */
export function getRewardAmount({ rewarded, outputs = [] }: Transaction, own: readonly string[]) {
  const isOwnReward = ({ rewardUtxo, addresses: [first = ''] = [] }: Output) =>
    rewardUtxo && own.includes(first);
  return reduceAmounts(rewarded ? outputs.filter(isOwnReward) : []).toString();
}

/** Finds the validator of a staking transaction. */
export function getValidator<Validator extends { nodeID: string }>(
  { validatorNodeID = '' }: Transaction,
  validators: readonly Validator[],
): Validator | undefined {
  const id = validatorNodeID.split('-')[1];
  return id ? validators.find(({ nodeID }) => withoutChain(nodeID) === id) : undefined;
}
