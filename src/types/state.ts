import type { AuthRecord, ChainAccount } from './accounts';

export interface AccountState {
  currentAuth?: AuthRecord;
  allAuths?: AuthRecord[];
  /** The current account's record on its chain. */
  chain?: ChainAccount;
  /** The last response to the creation of an account. */
  tavro?: { user: { chainAccount: string } };
  isLoginRequestAccepted?: boolean;
}

/** The part of the store that lower layers may use: the accounts, and `dispatch`. */
export interface StoreHandle {
  getState(): { account?: AccountState };
  // biome-ignore lint/suspicious/noExplicitAny: the type of an operation's result is known only in src/store
  dispatch(action: any): any;
}
