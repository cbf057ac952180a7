import { EPermissions } from '@/types/contractNames';
import type { AccountState } from '@/types/state';

interface StateWithAccount {
  account?: AccountState;
}

const noKeys: string[] = [];

export const currentAuthSelector = ({ account }: StateWithAccount) => account?.currentAuth;
/** Returns the accounts in the order of the account pickers. */
export const allAuthsSelector = ({ account }: StateWithAccount) => account?.allAuths;
export const currentAuthKeysSelector = ({ account }: StateWithAccount) =>
  account?.currentAuth?.keys ?? noKeys;
export const currentAuthChainInfoSelector = ({ account }: StateWithAccount) => account?.chain;
/**
 * Returns whether somebody who does not have the account's stored key could own it. Strangers can create such
 * accounts for the user's key, and later take back everything in them.
 */
export function hasOtherOwnerSelector({ account }: StateWithAccount): boolean {
  const owner = account?.chain?.permissions.find(
    ({ perm_name }) => perm_name === EPermissions.owner,
  );
  if (!owner) return false;
  const { keys, accounts = [] } = owner.required_auth;
  const ownKeys = account?.currentAuth?.keys ?? noKeys;
  return accounts.length > 0 || keys.some(({ key }) => !ownKeys.includes(key));
}
export const loginRequestAcceptedSelector = ({ account }: StateWithAccount) =>
  account?.isLoginRequestAccepted;
/** Returns the producers that the account votes for. */
export const recentSelectedValidatorsSelector = ({ account }: StateWithAccount) =>
  account?.chain?.voter_info?.producers;
