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
/** Returns whether accounts are listed that the secret of the current one does not open. */
export function hasOtherSecretsSelector(state: StateWithAccount): boolean {
  const [current] = currentAuthKeysSelector(state);
  return allAuthsSelector(state)?.some(({ keys }) => keys?.[0] !== current) ?? false;
}
export const currentAuthChainInfoSelector = ({ account }: StateWithAccount) => account?.chain;
/**
 * Returns whether the account has another key than the one in use, or may have one. Strangers can create such accounts for
 * the user's key, and later take everything in them. They could allow transfers with any permission.
 */
export function hasOtherKeySelector({ account }: StateWithAccount): boolean {
  const { keys: storedKeys = noKeys, selectedWaKey } = account?.currentAuth ?? {};
  const ownKeys = [...storedKeys, selectedWaKey?.fullKey];
  const { permissions = [], isDisputed = false } = account?.chain ?? {};
  if (isDisputed) return true;
  return permissions.some(
    ({ required_auth: { keys, accounts = [], waits = [] } }) =>
      // Whoever delays a transaction for such a time needs no key.
      accounts.length > 0 || waits.length > 0 || keys.some(({ key }) => !ownKeys.includes(key)),
  );
}
export const loginRequestAcceptedSelector = ({ account }: StateWithAccount) =>
  account?.isLoginRequestAccepted;
/** Returns the producers that the account votes for. */
export const recentSelectedValidatorsSelector = ({ account }: StateWithAccount) =>
  account?.chain?.voter_info?.producers;
