import { p256 } from '@noble/curves/nist.js';
import { getErrorMessage } from '@/lib/errors';
import { createPasskey } from '@/platform/vault/passkey';
import type { AuthenticationMethod, DecodedKey, WaKeyRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import { ECC_VARIANT_TYPE, USER_VERIFIED } from '@/types/contractNames';
import type { StoreOperation } from '../state';
import { encodeCredentialKey } from './credentialKeys';

/** Creates a passkey for an account, in the formats that the chain requires. */
export async function createAccountPasskey(
  user: { name: string; displayName: string },
  method: AuthenticationMethod,
): Promise<DecodedKey> {
  const { site: rpid, credentialId, publicKey } = await createPasskey(user, method);
  const serializedKey = p256.Point.fromBytes(publicKey).toHex(true);
  const { fullKey } = await encodeCredentialKey({
    key: { key: [ECC_VARIANT_TYPE, serializedKey], user_presence: USER_VERIFIED, rpid },
  });
  return {
    type: ECC_VARIANT_TYPE,
    serializedKey,
    userPresence: USER_VERIFIED,
    rpid,
    credentialId,
    key: fullKey,
    isEcc: true,
  };
}

export const passkeyRecord = (key: DecodedKey, name: string): WaKeyRecord => ({
  fullKey: key.key,
  key: { key: [key.type, key.serializedKey], user_presence: key.userPresence, rpid: key.rpid },
  key_name: name,
  credential_id: key.credentialId,
  isEcc: true,
  isAccountPerm: true,
});

/**
 * Adds a new account's passkey to the credentials contract, where a later log-in finds its name and
 * id. A failure is only logged, since the passkey is already in the account's permission and can sign.
 */
export const publishPasskey =
  (
    createdActor: string,
    decodedKey: DecodedKey,
    deviceName: string,
  ): StoreOperation<Promise<void>> =>
  async (_dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) return;
    await repositories.transaction
      .addAccountKey({ createdActor, decodedKey, deviceName })
      .catch((error) => debug.error('The passkey was not published', getErrorMessage(error)));
  };
