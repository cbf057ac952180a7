import type { PackedTransaction, PlainAction } from '@libs/chain-api/transactions';
import { EOSIO } from '@/types/chains';
import { MSIG_CONTRACT, WA_CONTRACT } from '@/types/contractNames';

const BLACKLISTED = 'Blacklisted Action';

/**
 * The actions that are never signed for a site. With one of these signed, the site could take over the
 * account. A credential also allows its holder to act for the account. Other actions of its contract remove
 * credentials, which locks the owner out, or execute transactions that are not shown.
 */
const BLACKLISTED_ACTIONS = [
  { account: EOSIO, name: 'linkauth' },
  { account: EOSIO, name: 'updateauth' },
];

export function refuseBlacklisted(account: string, name: string): void {
  // An action without a contract is a log-in, and must be shown as one.
  const isForbidden =
    account === '' ||
    account === WA_CONTRACT ||
    BLACKLISTED_ACTIONS.some((entry) => entry.account === account && entry.name === name);
  if (isForbidden) throw new Error(BLACKLISTED);
}

const isProposal = ({ account, name }: Omit<PlainAction, 'data'>) =>
  account === MSIG_CONTRACT && name === 'propose';

/** Throws if a proposal contains such an action, since one request can propose, approve and execute it. */
export function refuseBlacklistedProposal(action: PlainAction): void {
  if (!isProposal(action)) return;
  for (const proposed of (action.data.trx as PackedTransaction).actions) {
    refuseBlacklisted(proposed.account, proposed.name);
    if (isProposal(proposed)) throw new Error(BLACKLISTED);
  }
}

/**
 * Returns whether the action approves a proposal. It names a transaction without showing it, and that may
 * contain anything.
 */
export const isApprovalOfProposal = ({ account, name }: PlainAction): boolean =>
  account === MSIG_CONTRACT && name === 'approve';
