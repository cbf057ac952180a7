import type { AuthRecord, ChainAccount } from './accounts';

export interface AccountState {
  currentAuth?: AuthRecord;
  allAuths?: AuthRecord[];
  /** The current account as its chain describes it. */
  chain?: ChainAccount;
  /** The last answer to an account creation. */
  tavro?: { user: { chainAccount: string } };
  isLoginRequestAccepted?: boolean;
}

/** What layers above the store know of it: whose account is current, and that it takes actions. */
export interface StoreHandle {
  getState(): { account?: AccountState };
  // biome-ignore lint/suspicious/noExplicitAny: an operation's result is typed where the store is
  dispatch(action: any): any;
}
