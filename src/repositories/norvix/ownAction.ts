import { WRAP_AUTH_ACTION } from '@libs/bridge/wrapConstants';
import type { PermissionLevel, PlainAction } from '@libs/chain-api/transactions';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { translate } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';

/** Returns the permission with which an account signs. */
export function signerOf({ actor, permission }: AuthRecord): PermissionLevel {
  if (!actor || !permission) throw new Error(translate('errors.userAuthUndefinedMessage'));
  return { actor, permission };
}

export type Authorization = readonly [PermissionLevel, ...PermissionLevel[]];

/** Returns a function that creates actions with this authorization. */
export const createActionWith =
  (authorization: Authorization) =>
  (contract: string, name: string, data: Record<string, unknown>): PlainAction => ({
    account: contract,
    name,
    authorization: [...authorization],
    data,
  });

/** Returns an action that the account itself authorises. */
export const ownAction = (
  auth: AuthRecord,
  contract: string,
  name: string,
  data: Record<string, unknown>,
): PlainAction => createActionWith([signerOf(auth)])(contract, name, data);

/**
 * Returns an action that proves the account's identity to the wallet's services. It is signed, but never
 * broadcast.
 */
export const createProofAction = (auth: AuthRecord) =>
  ownAction(auth, WRAP_CONTRACT, WRAP_AUTH_ACTION, {
    time: new Date().toISOString().slice(0, -1),
    norvixAccount: auth.actor,
  });
