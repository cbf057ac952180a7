import type { AuthListsByNetwork, AuthRecord } from '@/types/accounts';
import type { ChainName } from '@/types/chains';

export type AccountIdentity = Pick<AuthRecord, 'actor' | 'keys' | 'addresses'>;

/**
 * Compares names, or the first keys if a name is missing. Two records without names and keys are
 * not equal.
 */
export function isAccountsEqual(a: AccountIdentity, b: AccountIdentity): boolean {
  if (a.actor && b.actor) return a.actor === b.actor;
  const [key] = a.keys ?? [];
  return key !== undefined && key === b.keys?.[0];
}

/** The part of the push service that is told which accounts the user has on the network. */
export interface AccountsListener {
  setUserAccounts(ids: string[]): void;
}

/**
 * Keeps the accounts in the order of their last use: the current one comes first, and new ones are
 * appended. Each method named `getSorted…` changes this order and returns it. The store keeps the
 * returned array, which is never changed later, and calls `saveDataToAsyncStorage`.
 */
export abstract class AuthUtilsBase {
  protected authSequenceInternal: AuthRecord[] = [];

  constructor(protected readonly clevertapService: AccountsListener) {}

  get authSequence(): AuthRecord[] {
    return this.authSequenceInternal;
  }

  /**
   * Tells whether two records share a row in the account pickers. On Norvix each account is a wallet,
   * on Tavro and EVM networks each key.
   */
  isSameWallet(a: AccountIdentity, b: AccountIdentity): boolean {
    return isAccountsEqual(a, b);
  }

  abstract initialize(): Promise<void>;
  abstract saveDataToAsyncStorage(): Promise<void>;
  /**
   * Appends the new accounts of an array, sorted by name. An `AuthListsByNetwork` replaces all lists
   * of a Tavro or EVM wallet, and a Norvix wallet ignores it.
   */
  abstract getSortedAuthsAndUpdateSequence(auths: AuthRecord[] | AuthListsByNetwork): AuthRecord[];
  /** Appends the new accounts of an array, in the given order. */
  abstract getSortedAuthsWithNewAuthAndUpdateSequence(auths: AuthRecord[]): AuthRecord[];
  /**
   * Moves the account to the front. With `updateEntry`, a Tavro or EVM wallet also updates the
   * account's entry in its list `evm`.
   */
  abstract getSortedAuthsWithCurrentAuthAndUpdateSequence(
    auth: AuthRecord,
    updateEntry?: boolean,
  ): AuthRecord[];
  abstract addNewAuthsToSpecificChainList(auths: AuthRecord[], chainName: ChainName): Promise<void>;

  /** Sorts accounts as in the sequence. Those that are not in the sequence follow, by name. */
  protected sortAuthList(
    auths: AuthRecord[],
    sequence: AccountIdentity[] = this.authSequenceInternal,
  ): AuthRecord[] {
    const indexOf = (auth: AuthRecord) => {
      const index = sequence.findIndex((entry) => this.isSameWallet(entry, auth));
      return index < 0 ? sequence.length : index;
    };
    return auths
      .map((auth) => ({ auth, index: indexOf(auth) }))
      .sort((a, b) =>
        a.index === sequence.length && b.index === sequence.length
          ? (a.auth.actor ?? '').localeCompare(b.auth.actor ?? '')
          : a.index - b.index,
      )
      .map(({ auth }) => auth);
  }

  /**
   * Returns the accounts that are not in the list, and each only once: an account that two of the user's
   * keys control was loaded twice.
   */
  protected getNotExistedAccounts(auths: AuthRecord[], list: AuthRecord[] = []): AuthRecord[] {
    return auths.filter((auth, i) =>
      [...list, ...auths.slice(0, i)].every((entry) => !this.isSameWallet(auth, entry)),
    );
  }
}
