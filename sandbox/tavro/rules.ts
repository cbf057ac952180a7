import type { Chain } from '@libs/tavro-client/kit/addresses';
import {
  type Input,
  MAX_MEMO_BYTES,
  type Output,
  outputFormat,
  sumOf,
  type Transaction,
  TxKind,
  type UTXO,
  utxoID,
} from '@libs/tavro-client/kit/formats';
import { OutputType } from '@libs/tavro-client/kit/types';
import { stakeableUntil } from '@libs/tavro-client/kit/utxoSet';
import { check, type Parameters } from './parameters';

// A node's rules for transactions, except those for signatures and staking.

const KINDS: Record<Chain, readonly number[]> = {
  X: [TxKind.TRANSFER, TxKind.EXPORT, TxKind.IMPORT],
  P: [TxKind.EXPORT, TxKind.IMPORT, TxKind.DELEGATION],
  C: [TxKind.C_EXPORT, TxKind.C_IMPORT],
};

/** Returns all lists of a transaction. Those that its kind does not have are empty. */
export const withAllLists = (tx: Transaction) => ({
  imported: [],
  exported: [],
  staked: [],
  debits: [],
  credits: [],
  ...tx,
});

const ascends = (keys: readonly string[], strictly: boolean) =>
  keys.every(
    (key, i) => i === 0 || (keys[i - 1] ?? '') < key || (!strictly && keys[i - 1] === key),
  );

export function checkStructure(tx: Transaction, chain: Chain, parameters: Parameters): void {
  const { inputs, imported, outputs, exported, staked, debits, credits } = withAllLists(tx);
  check(tx.networkID === parameters.networkID, 'The transaction is for another network.');
  check(tx.chainID === parameters.chainIDs[chain], 'The transaction is for another chain.');
  check(KINDS[chain].includes(tx.kind), `The ${chain}-Chain has no such transaction.`);
  check(tx.memo.length / 2 <= MAX_MEMO_BYTES, 'The memo is too long.');
  check(inputs.length + imported.length + debits.length > 0, 'The transaction spends nothing.');
  check(chain !== 'C' || inputs.length + outputs.length === 0, 'The C-Chain has no outputs.');
  check(debits.length <= 1, 'An export debits one account.');
  check(
    credits.every(({ amount }) => amount > 0n),
    'An output is empty.',
  );
  for (const list of [inputs, imported]) {
    check(ascends(list.map(utxoID), true), 'The inputs are repeated or not sorted.');
  }
  for (const list of [outputs, exported, staked]) {
    check(ascends(list.map(outputFormat.write), false), 'The outputs are not sorted.');
    for (const output of list) {
      check(output.kind !== OutputType.NFT && output.amount > 0n, 'An output is empty.');
      checkOwners(output);
    }
  }
  if (tx.kind === TxKind.DELEGATION) {
    checkOwners(tx.rewardOwner);
    const isWeight = amountOf(staked, parameters.assetID) === tx.weight;
    check(isWeight, 'The staked outputs do not add up to the weight.');
  }
}

function checkOwners({ threshold, addresses }: Pick<Output, 'threshold' | 'addresses'>): void {
  check(threshold >= 1 && threshold <= addresses.length, 'Nobody could spend an output.');
  check(ascends(addresses, true), 'The addresses of an output are repeated or not sorted.');
}

/** Returns the addresses whose signatures the input needs. */
export function checkInput(input: Input, { output }: UTXO, now: number): string[] {
  const isAsClaimed =
    output.kind !== OutputType.NFT &&
    output.assetID === input.assetID &&
    output.amount === input.amount;
  check(isAsClaimed, 'An input does not match its output.');
  check(output.locktime <= now, 'An output is still locked.');
  const signers = new Set(input.signers.flatMap((position) => output.addresses[position] ?? []));
  const isEnough = signers.size === output.threshold && signers.size === input.signers.length;
  check(isEnough, 'An input names the wrong number of signers.');
  return [...signers];
}

const amountOf = (outputs: readonly Output[], assetID: string): bigint =>
  sumOf(outputs.flatMap((o) => (o.kind !== OutputType.NFT && o.assetID === assetID ? o : [])));

/** Returns how much of the primary asset the transaction burns. All other assets must add up exactly. */
export function checkSums(tx: Transaction, spent: readonly Output[], primary: string): bigint {
  const { outputs, exported, staked, debits, credits } = withAllLists(tx);
  const created = [...outputs, ...exported, ...staked];
  const restOf = (assetID: string) => amountOf(spent, assetID) - amountOf(created, assetID);
  for (const assetID of new Set([...spent, ...created].map((output) => output.assetID))) {
    check(assetID === primary || restOf(assetID) === 0n, 'Inputs and outputs do not add up.');
  }
  return restOf(primary) + sumOf(debits) - sumOf(credits);
}

/** Throws unless coins under a stakeable lock are staked or kept, with the same lock and owners. */
export function checkLocks(tx: Transaction, spent: readonly Output[], now: number): void {
  const termsOf = (output: Output) => `${stakeableUntil(output, now)} ${output.addresses}`;
  const kept = tx.kind === TxKind.DELEGATION ? [...tx.outputs, ...tx.staked] : [];
  for (const locked of spent.filter((output) => stakeableUntil(output, now))) {
    const under = (outputs: readonly Output[]) =>
      amountOf(
        outputs.filter((output) => termsOf(output) === termsOf(locked)),
        locked.assetID,
      );
    check(under(kept) >= under(spent), 'An output is still locked.');
  }
}
