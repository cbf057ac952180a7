import { CONTRACT_PRIORITY } from '@/types/tokenLists';
import type { WalletAsset } from './walletAsset';

/** A row with the numbers by which it is sorted. They are rounded, so nothing else may use them. */
export interface AssetEntry {
  asset: WalletAsset;
  /** The index in the token list (Norvix, unlisted tokens last) or in the account's balances (Tavro, EVM). */
  position: number;
  /** The value of the balance and the stake together. */
  totalBalance: number;
  /** The balance in whole tokens. */
  amount: number;
  contractPriority: number;
}

const getContractPriority = (contract = ''): number =>
  (Object.hasOwn(CONTRACT_PRIORITY, contract) && CONTRACT_PRIORITY[contract]) ||
  Number.MAX_SAFE_INTEGER;

export const toEntry = (
  asset: WalletAsset,
  position: number,
  totalBalance = 0,
  amount = 0,
): AssetEntry => {
  const contractPriority = getContractPriority(asset.contract);
  return { asset, position, totalBalance, amount, contractPriority };
};

/**
 * Sorts by value, the most valuable first. Assets without a value follow, sorted by balance, then
 * by the priority of their contracts, then by their rank in the token list.
 */
export function compareTotalBalanceAndRank(a: AssetEntry, b: AssetEntry): number {
  if (a.totalBalance !== b.totalBalance) return b.totalBalance - a.totalBalance;
  if (a.totalBalance > 0) return a.position - b.position;
  return (
    b.amount - a.amount ||
    a.contractPriority - b.contractPriority ||
    a.asset.rank - b.asset.rank ||
    a.position - b.position
  );
}

/** Merges two sorted lists into one. */
export function mergeSorted<Item extends object>(
  some: readonly Item[],
  others: readonly Item[],
  compare: (a: Item, b: Item) => number,
): Item[] {
  const merged: Item[] = [];
  for (let i = 0, j = 0; ; ) {
    const a = some[i];
    const b = others[j];
    if (!a) return [...merged, ...others.slice(j)];
    if (!b) return [...merged, ...some.slice(i)];
    const isAFirst = compare(a, b) <= 0;
    merged.push(isAFirst ? a : b);
    if (isAFirst) i++;
    else j++;
  }
}
