import type { AuthListsByNetwork, AuthRecord } from '@/types/accounts';
import type { ChainName } from '@/types/chains';

export type AccountIdentity = Pick<AuthRecord, 'actor' | 'keys' | 'addresses'>;

/**
 * By the name, or else the first key, as on the Norvix networks. Not symmetric: where names don't
 * decide, `a` must have a key.
 */
export function isAccountsEqual(a: AccountIdentity, b: AccountIdentity): boolean {
  if (a.actor && b.actor) return a.actor === b.actor;
  const [key] = a.keys ?? [];
  return key !== undefined && key === b.keys?.[0];
}

/** What hears of the accounts that the user has on the network. */
export interface AccountsListener {
  setUserAccounts(ids: string[]): void;
}

/**
 * Keeps the accounts in the order that the user gives them by use: the one chosen last comes
 * first, new ones come behind the known. The store takes its list from here, and asks to save it.
 * No list that was handed out is ever changed.
 */
export abstract class AuthUtilsBase {
  protected authSequenceInternal: AuthRecord[] = [];

  constructor(protected readonly clevertapService: AccountsListener) {}

  get authSequence(): AuthRecord[] {
    return this.authSequenceInternal;
  }

  /** Whether two records are one row of the account pickers. */
  isSameAccount(a: AccountIdentity, b: AccountIdentity): boolean {
    return isAccountsEqual(a, b);
  }

  abstract initialize(): Promise<void>;
  abstract saveDataToAsyncStorage(): Promise<void>;
  /** Adds what is new behind the known accounts, or replaces all lists at once. */
  abstract getSortedAuthsAndUpdateSequence(auths: AuthRecord[] | AuthListsByNetwork): AuthRecord[];
  abstract getSortedAuthsWithNewAuthAndUpdateSequence(auths: AuthRecord[]): AuthRecord[];
  /** Puts the account first. With the flag, the stored entry of a key-only account takes its fields. */
  abstract getSortedAuthsWithCurrentAuthAndUpdateSequence(
    auth: AuthRecord,
    updateEntry?: boolean,
  ): AuthRecord[];
  abstract addNewAuthsToSpecificChainList(auths: AuthRecord[], chainName: ChainName): Promise<void>;

  /** By their places in the sequence; accounts that are not in it follow, by name. */
  protected sortAuthList(
    auths: AuthRecord[],
    sequence: AccountIdentity[] = this.authSequenceInternal,
  ): AuthRecord[] {
    const placeOf = (auth: AuthRecord) => {
      const place = sequence.findIndex((entry) => this.isSameAccount(entry, auth));
      return place < 0 ? sequence.length : place;
    };
    return auths
      .map((auth) => ({ auth, place: placeOf(auth) }))
      .sort((a, b) =>
        a.place === sequence.length && b.place === sequence.length
          ? (a.auth.actor ?? '').localeCompare(b.auth.actor ?? '')
          : a.place - b.place,
      )
      .map(({ auth }) => auth);
  }

  /** Each once. */
  protected getNotExistedAccounts(auths: AuthRecord[], list: AuthRecord[] = []): AuthRecord[] {
    // An account that two of the user's keys control is loaded twice.
    return auths.filter((auth, i) =>
      [...list, ...auths.slice(0, i)].every((entry) => !this.isSameAccount(auth, entry)),
    );
  }
}
