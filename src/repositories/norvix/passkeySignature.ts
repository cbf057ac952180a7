import { p256 } from '@noble/curves/nist.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, concatBytes } from '@noble/hashes/utils.js';
import { signWithPasskey } from '@/platform/vault/passkey';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { translate } from '@/translations/translate';
import type { WaKeyRecord } from '@/types/accounts';
import { USER_VERIFIED } from '@/types/contractNames';

/**
 * Signs 32 bytes with a passkey ("PUB_WA_…"), after the device has asked the user. Returns the signature in
 * the chain's string format.
 */
export async function signDigestWithPasskey(
  { fullKey, key, credential_id: credentialId }: WaKeyRecord,
  digest: Uint8Array,
): Promise<string> {
  const { Bytes, KeyType, PublicKey, Serializer, Signature } = await import(
    '@libs/chain-api/antelope'
  );
  const publicKey = PublicKey.from(fullKey);
  const { authenticatorData, clientData, signature } = await signWithPasskey(
    new Uint8Array(digest),
    { site: key.rpid, credentialId, verifiesUser: key.user_presence === USER_VERIFIED },
  ).catch((error) => {
    debug.error('The device did not sign', error);
    // Browsers report a refusal by the user and an absent key with the same error.
    const isRefused = error instanceof Error && error.name === 'NotAllowedError';
    throw isRefused
      ? new UserCancelledError(translate('errors.transactionCancelled'), { cause: error })
      : cannotSign();
  });

  // The chain computes the key from the signature. There are two candidates, and the signature must say which
  // one is right.
  const signed = sha256(concatBytes(authenticatorData, sha256(clientData)));
  const point = p256.Signature.fromBytes(signature, 'der');
  const wanted = bytesToHex(publicKey.getCompressedKeyBytes());
  const recovery = [0, 1].find(
    (bit) => point.addRecoveryBit(bit).recoverPublicKey(signed).toHex() === wanted,
  );
  if (recovery === undefined) throw cannotSign();

  const withLength = (bytes: Uint8Array) => Serializer.encode({ object: Bytes.from(bytes) }).array;
  const serialized = concatBytes(
    Uint8Array.of(31 + recovery),
    point.toBytes('compact'),
    withLength(authenticatorData),
    withLength(clientData),
  );
  return String(new Signature(KeyType.WA, Bytes.from(serialized)));
}

const cannotSign = () => new Error(translate('errors.signatureFailed'));
