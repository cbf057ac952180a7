import { bytesToHex, concatBytes, hexToBytes } from '@noble/hashes/utils.js';
import { isEnteredKey } from '@/services/web/enteredKey';
import type { ChainAccount, CredentialRow, WaKeyRecord } from '@/types/accounts';
import {
  ECC_VARIANT_TYPE,
  ETH_VARIANT_TYPE,
  RSA_VARIANT_TYPE,
  WA_PERM,
} from '@/types/contractNames';

export const isWAKeysEqual = (a: WaKeyRecord, b: WaKeyRecord): boolean =>
  a.key_name === b.key_name && a.fullKey === b.fullKey;

/**
 * Returns the credential keys that can sign for an account: those in its permission "active", those in
 * the credentials contract, and those of `known` that the user has typed into the browser.
 */
export async function credentialKeysOf(
  chainAccount: ChainAccount | null,
  rows: CredentialRow[],
  known: WaKeyRecord[],
): Promise<WaKeyRecord[]> {
  const keys = new Map<string, WaKeyRecord>();
  const add = (record: WaKeyRecord) =>
    keys.set(record.fullKey, { ...keys.get(record.fullKey), ...record });

  for (const key of known.filter(isEnteredKey)) add(key);
  const permission = chainAccount?.permissions.find(({ perm_name }) => perm_name === WA_PERM);
  for (const { key } of permission?.required_auth.keys ?? []) {
    if (!key.includes('PUB_WA_')) continue;
    // If a passkey was not published, only this browser knows its id.
    const unpublished = known.find(({ fullKey }) => fullKey === key);
    const unknown = { key: ['', ''] as [string, string], user_presence: 0, rpid: '' };
    add(unpublished ?? { fullKey: key, key: unknown, isAccountPerm: true });
  }
  for (const row of rows) add({ ...row, ...(await encodeCredentialKey(row)) });
  return [...keys.values()];
}

/** Encodes a credential key as a string. If it is a passkey or an RSA key, the string contains its site. */
export async function encodeCredentialKey({
  key,
}: CredentialRow): Promise<Pick<WaKeyRecord, 'fullKey' | 'isEcc' | 'isRsa' | 'isEth'>> {
  const [kind, value] = key.key;
  const { Bytes, KeyType, PublicKey, Serializer } = await import('@libs/chain-api/antelope');
  const presenceAndSite = concatBytes(
    Uint8Array.of(key.user_presence),
    Serializer.encode({ object: key.rpid, type: 'string' }).array,
  );
  if (kind === ECC_VARIANT_TYPE && typeof value === 'string') {
    const data = new Bytes(concatBytes(hexToBytes(value), presenceAndSite));
    return { fullKey: new PublicKey(KeyType.WA, data).toString(), isEcc: true };
  }
  if (kind === RSA_VARIANT_TYPE && typeof value === 'object') {
    const { modulus, exponent } = value;
    const data = concatBytes(hexToBytes(modulus), hexToBytes(exponent), presenceAndSite);
    return { fullKey: `PUB_RSA_${bytesToHex(data).toUpperCase()}`, isRsa: true };
  }
  if (kind === ETH_VARIANT_TYPE && typeof value === 'string') {
    return { fullKey: `0x${value}`, isEth: true };
  }
  throw new Error('Key type not supported');
}
