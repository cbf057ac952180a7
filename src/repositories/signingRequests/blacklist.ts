import type { PackedTransaction, PlainAction } from '@libs/chain-api/transactions';
import { EOSIO } from '@/types/chains';
import { MSIG_CONTRACT, WA_CONTRACT } from '@/types/contractNames';

const BLACKLISTED = 'Blacklisted Action';

/**
 * Whoever gets one of these signed can take the account. So can a credential, with which its holder
 * acts for the account: nothing of that contract is signed for a site. Besides adding credentials it
 * removes them, which locks their owner out, and runs transactions that no sheet spells out.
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

/** One request can propose a transaction, approve it and run it. */
export function refuseBlacklistedProposal(action: PlainAction): void {
  if (!isProposal(action)) return;
  for (const proposed of (action.data.trx as PackedTransaction).actions) {
    refuseBlacklisted(proposed.account, proposed.name);
    if (isProposal(proposed)) throw new Error(BLACKLISTED);
  }
}

/** It lends the account's authority to a transaction that it only names, which may hold anything. */
export const isApprovalOfProposal = ({ account, name }: PlainAction): boolean =>
  account === MSIG_CONTRACT && name === 'approve';
