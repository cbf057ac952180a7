import { CONTRACT_PRIORITY } from '@/types/tokenLists';
import type { WalletAsset } from './walletAsset';

/** A row with what decides its place. The numbers serve the order alone. */
export interface AssetEntry {
  asset: WalletAsset;
  /** Place in the lists that the rows are made from. */
  position: number;
  /** Value of what is held and staked. */
  totalBalance: number;
  /** Held, in whole tokens. */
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
 * What is worth more stands first. What is worth nothing follows, ordered by the amount held, then
 * trusted contracts first, then by the rank that the token list gives.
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

/** Puts together two lists that are in order already. */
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
    const isFirst = compare(a, b) <= 0;
    merged.push(isFirst ? a : b);
    if (isFirst) i++;
    else j++;
  }
}
