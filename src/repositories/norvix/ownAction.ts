import { WRAP_AUTH_ACTION } from '@libs/bridge/wrapConstants';
import type { PermissionLevel, PlainAction } from '@libs/chain-api/transactions';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { translate } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';

/** With what an account signs. */
export function signerOf({ actor, permission }: AuthRecord): PermissionLevel {
  if (!actor || !permission) throw new Error(translate('errors.userAuthUndefinedMessage'));
  return { actor, permission };
}

export type Authorization = readonly [PermissionLevel, ...PermissionLevel[]];

/** Makes actions that are all allowed by the same permissions. */
export const allowedBy =
  (authorization: Authorization) =>
  (account: string, name: string, data: Record<string, unknown>): PlainAction => ({
    account,
    name,
    authorization: [...authorization],
    data,
  });

/** An action that the account itself allows. */
export const ownAction = (
  auth: AuthRecord,
  account: string,
  name: string,
  data: Record<string, unknown>,
): PlainAction => allowedBy([signerOf(auth)])(account, name, data);

/** Is only ever signed: with it an account proves to the wallet's services who it is. */
export const proofOf = (auth: AuthRecord) =>
  ownAction(auth, WRAP_CONTRACT, WRAP_AUTH_ACTION, {
    time: new Date().toISOString().slice(0, -1),
    norvixAccount: auth.actor,
  });
