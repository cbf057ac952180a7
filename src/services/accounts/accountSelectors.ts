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
export const loginRequestAcceptedSelector = ({ account }: StateWithAccount) =>
  account?.isLoginRequestAccepted;
/** Returns the producers that the account votes for. */
export const recentSelectedValidatorsSelector = ({ account }: StateWithAccount) =>
  account?.chain?.voter_info?.producers;
