import { listOf, object, optional, recordOf, type Shape } from '@/lib/shape';
import type { PortfolioAccountsSnapshot } from './state';

// These limits are far above what the wallets of a phone need, and low enough not to block the app.
const MAX_CHAINS = 50;
const MAX_SUB_ACCOUNTS = 5000;
/** A tag becomes part of an account's id, which is saved if the user hides the account. */
const MAX_STRING_LENGTH = 256;

const short: Shape = (value) => typeof value === 'string' && value.length <= MAX_STRING_LENGTH;
const subAccounts = recordOf(listOf(object({ address: short, tag: optional(short) })));
const snapshotShape = object({ accounts: listOf(object({ id: short, subAccounts })) });

/** Checks the shape and the size of a snapshot, since it comes from a remote page. */
export function isUsableSnapshot(value: unknown): value is PortfolioAccountsSnapshot {
  if (!snapshotShape(value)) return false;
  const { accounts } = value as PortfolioAccountsSnapshot;
  const lists = accounts.flatMap((account) => Object.entries(account.subAccounts));
  return (
    new Set(lists.map(([chain]) => chain)).size <= MAX_CHAINS &&
    lists.reduce((count, [, list]) => count + list.length, 0) <= MAX_SUB_ACCOUNTS
  );
}
