import { listOf, object, optional, recordOf, type Shape } from '@/lib/shape';
import type { PortfolioAccountsSnapshot } from './state';

// Far more than a phone's wallets come to, and little enough to work through at once.
const MOST_CHAINS = 50;
const MOST_SUB_ACCOUNTS = 5000;
/** A tag becomes part of an account id, which may be saved. */
const LONGEST_STRING = 256;

const short: Shape = (value) => typeof value === 'string' && value.length <= LONGEST_STRING;
const subAccounts = recordOf(listOf(object({ address: short, tag: optional(short) })));
const snapshotShape = object({ accounts: listOf(object({ id: short, subAccounts })) });

/** A snapshot comes from a remote page. */
export function isUsableSnapshot(value: unknown): value is PortfolioAccountsSnapshot {
  if (!snapshotShape(value)) return false;
  const { accounts } = value as PortfolioAccountsSnapshot;
  const lists = accounts.flatMap((account) => Object.entries(account.subAccounts));
  return (
    new Set(lists.map(([chain]) => chain)).size <= MOST_CHAINS &&
    lists.reduce((count, [, list]) => count + list.length, 0) <= MOST_SUB_ACCOUNTS
  );
}
