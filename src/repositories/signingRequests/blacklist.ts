import type { PackedTransaction, PlainAction } from '@libs/chain-api/transactions';
import { EOSIO } from '@/types/chains';
import { MSIG_CONTRACT, WA_CONTRACT } from '@/types/contractNames';

const BLACKLISTED = 'Blacklisted Action';

/** These actions change who can sign for an account. A site could take over the account with them. */
const BLACKLISTED_ACTIONS = [
  { account: EOSIO, name: 'linkauth' },
  { account: EOSIO, name: 'updateauth' },
];

/** @throws if the action must never be signed for a site */
export function refuseBlacklisted(account: string, name: string): void {
  const isForbidden =
    // An action without a contract is a log-in, and must be shown as one.
    account === '' ||
    // The contract of credentials can let others sign, lock the owner out, or execute hidden transactions.
    account === WA_CONTRACT ||
    BLACKLISTED_ACTIONS.some((entry) => entry.account === account && entry.name === name);
  if (isForbidden) throw new Error(BLACKLISTED);
}

const isProposal = ({ account, name }: Omit<PlainAction, 'data'>) =>
  account === MSIG_CONTRACT && name === 'propose';

/**
 * Checks the transaction that an action proposes, since the same request can also approve and execute it.
 *
 * @throws if that transaction contains a blacklisted action or a further proposal
 */
export function refuseBlacklistedProposal(action: PlainAction): void {
  if (!isProposal(action)) return;
  for (const proposed of (action.data.trx as PackedTransaction).actions) {
    refuseBlacklisted(proposed.account, proposed.name);
    if (isProposal(proposed)) throw new Error(BLACKLISTED);
  }
}
