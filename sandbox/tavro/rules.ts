/*
 * Decides whether a transaction is well formed and whether it may spend the outputs it names.
 * checkStructure needs only the transaction and the network's parameters, while the other exported
 * checks compare it with the outputs that it spends, which the caller has to look up. A failed
 * check throws a NodeRefusal, and nothing here changes any state. The results are for the caller
 * to use: checkInput tells who must sign, and checkSums tells what fee was paid.
 */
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

// The rules by which a node checks transactions, except those for signatures and staking.

const KINDS: Record<Chain, readonly number[]> = {
  X: [TxKind.TRANSFER, TxKind.EXPORT, TxKind.IMPORT],
  P: [TxKind.EXPORT, TxKind.IMPORT, TxKind.DELEGATION],
  C: [TxKind.C_EXPORT, TxKind.C_IMPORT],
};

/** Returns a transaction with all lists. Those that its kind does not have are empty. */
export const withAllLists = (tx: Transaction) => ({
  imported: [],
  exported: [],
  staked: [],
  debits: [],
  credits: [],
  ...tx,
});

/**
 * Comparing neighbours is enough to prove the order of the whole list. The strict form also finds
 * duplicates, since equal keys end up side by side: a, a, b passes only if isStrict is false.
 */
const isSorted = (keys: readonly string[], isStrict: boolean) =>
  keys.every(
    (key, i) => i === 0 || (keys[i - 1] ?? '') < key || (!isStrict && keys[i - 1] === key),
  );

export function checkStructure(tx: Transaction, chain: Chain, parameters: Parameters): void {
  const { inputs, imported, outputs, exported, staked, debits, credits } = withAllLists(tx);
  check(tx.networkID === parameters.networkID, 'The transaction is for another network.');
  check(tx.chainID === parameters.chainIDs[chain], 'The transaction is for another chain.');
  check(KINDS[chain].includes(tx.kind), `The ${chain}-Chain has no such transaction.`);
  // The memo is a hex string with two digits per byte, so 10 digits count as 5 bytes.
  check(tx.memo.length / 2 <= MAX_MEMO_BYTES, 'The memo is too long.');
  check(inputs.length + imported.length + debits.length > 0, 'The transaction spends nothing.');
  // Transactions on the C-Chain use debits and credits of accounts instead, next to imported and
  // exported outputs.
  check(chain !== 'C' || inputs.length + outputs.length === 0, 'The C-Chain has no outputs.');
  check(debits.length <= 1, 'An export debits one account.');
  check(
    credits.every(({ amount }) => amount > 0n),
    'An output is empty.',
  );
  for (const list of [inputs, imported]) {
    // The strict order keeps a list from naming the same UTXO twice and so counting its coins
    // twice.
    check(isSorted(list.map(utxoID), true), 'The inputs are repeated or not sorted.');
  }
  for (const list of [outputs, exported, staked]) {
    // Equal outputs are allowed, because a transaction may pay the same amount to the same owner
    // twice.
    check(isSorted(list.map(outputFormat.write), false), 'The outputs are not sorted.');
    for (const output of list) {
      check(output.kind !== OutputType.NFT && output.amount > 0n, 'An output is empty.');
      checkOwners(output);
    }
  }
  if (tx.kind === TxKind.DELEGATION) {
    checkOwners(tx.rewardOwner);
    // Staking.review works out room and reward from the weight alone, so it must equal the coins
    // that are really staked.
    const isWeightStaked = amountOf(staked, parameters.assetID) === tx.weight;
    check(isWeightStaked, 'The staked outputs do not add up to the weight.');
  }
}

function checkOwners({ threshold, addresses }: Pick<Output, 'threshold' | 'addresses'>): void {
  // A threshold of 2 with three addresses is fine, but 3 with two could never be met. An empty
  // list of addresses fails for any threshold.
  check(threshold >= 1 && threshold <= addresses.length, 'Nobody could spend an output.');
  check(isSorted(addresses, true), 'The addresses of an output are repeated or not sorted.');
}

/** Returns the addresses whose signatures the input needs. */
export function checkInput(input: Input, { output }: UTXO, now: number): string[] {
  const matchesOutput =
    output.kind !== OutputType.NFT &&
    output.assetID === input.assetID &&
    output.amount === input.amount;
  check(matchesOutput, 'An input does not match its output.');
  // An output can be spent from the very second of its locktime. Locks that still allow staking
  // are left to checkLocks.
  check(output.locktime <= now, 'An output is still locked.');
  // A position outside the address list adds nothing, and a repeated one adds nothing new. With a
  // threshold of 2, the positions 0 and 0 give one signer and are refused below, as are three
  // different positions.
  const signers = new Set(
    input.signerIndexes.flatMap((position) => output.addresses[position] ?? []),
  );
  const isCountRight =
    signers.size === output.threshold && signers.size === input.signerIndexes.length;
  check(isCountRight, 'An input names the wrong number of signers.');
  return [...signers];
}

const amountOf = (outputs: readonly Output[], assetID: string): bigint =>
  sumOf(outputs.flatMap((o) => (o.kind !== OutputType.NFT && o.assetID === assetID ? o : [])));

/** Returns the fee: the burnt amount of the primary asset. Throws if another asset does not add up. */
export function checkSums(
  tx: Transaction,
  spent: readonly Output[],
  primaryAssetID: string,
): bigint {
  const { outputs, exported, staked, debits, credits } = withAllLists(tx);
  const created = [...outputs, ...exported, ...staked];
  const burntAmount = (assetID: string) => amountOf(spent, assetID) - amountOf(created, assetID);
  // The created outputs are included so that an asset which appears only there is noticed too.
  for (const assetID of new Set([...spent, ...created].map((output) => output.assetID))) {
    check(
      assetID === primaryAssetID || burntAmount(assetID) === 0n,
      'Inputs and outputs do not add up.',
    );
  }
  // Debits and credits are in the primary asset. An export that debits 10 and exports 9 burns 0 -
  // 9 + 10 = 1. The result is negative if more is created than spent, so the caller must compare
  // it with the required fee.
  return burntAmount(primaryAssetID) + sumOf(debits) - sumOf(credits);
}

/**
 * Checks the coins that may only be staked. Only a delegation can spend them, and what it stakes or returns
 * must keep the same lock and owners.
 */
export function checkLocks(tx: Transaction, spent: readonly Output[], now: number): void {
  const lockAndOwners = (output: Output) => `${stakeableUntil(output, now)} ${output.addresses}`;
  // For other kinds nothing counts as kept, so any locked coins they spend are refused.
  const kept = tx.kind === TxKind.DELEGATION ? [...tx.outputs, ...tx.staked] : [];
  for (const locked of spent.filter((output) => stakeableUntil(output, now))) {
    // Totals are compared per group of equal locks, because coins may be split or merged: 40
    // locked coins can become 30 staked and 10 returned. Fees have to come from unlocked coins, as
    // a missing unit would fail the check.
    const lockedAmount = (outputs: readonly Output[]) =>
      amountOf(
        outputs.filter((output) => lockAndOwners(output) === lockAndOwners(locked)),
        locked.assetID,
      );
    check(lockedAmount(kept) >= lockedAmount(spent), 'An output is still locked.');
  }
}
