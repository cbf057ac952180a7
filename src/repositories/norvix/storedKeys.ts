import type { PrivateKey } from '@libs/chain-api/antelope';
import { convertToNorvixPvtKey } from '@/services/keys/conversions';
import { keychainAccessService } from '../keychain/keychainAccessService';

const library = () => import('@libs/chain-api/antelope');

// A secret that is read here is used for one signature. It is not stored anywhere, and no error message
// contains it.

/**
 * Returns the private key for a public one, or undefined if neither the item with its name nor the other one
 * contains it, or if the PIN is wrong.
 */
async function storedPrivateKey(
  publicKey: string,
  pin?: string,
  otherName = publicKey,
): Promise<PrivateKey | undefined> {
  for (const name of new Set([publicKey, otherName])) {
    const secret = await keychainAccessService.getItem(name, { pin });
    const key = secret && (await toPrivateKey(secret));
    if (key && String(key.toPublic()) === publicKey) return key;
  }
  return undefined;
}

async function toPrivateKey(secret: string): Promise<PrivateKey> {
  const { PrivateKey } = await library();
  try {
    return PrivateKey.from(convertToNorvixPvtKey(secret));
  } catch {
    throw new Error('The stored key cannot be read');
  }
}

/**
 * Signs 32 bytes and returns the signature in the chain's string format. The public key may be in
 * its legacy format. `itemName` is the name of the secret in the key store, if it differs from the public key.
 */
export async function signDigest(
  publicKey: string,
  digest: Uint8Array,
  pin?: string,
  itemName?: string,
): Promise<string> {
  const { Checksum256, PublicKey } = await library();
  const privateKey = await storedPrivateKey(String(PublicKey.from(publicKey)), pin, itemName);
  if (!privateKey) throw new Error('No private key was found');
  return String(privateKey.signDigest(Checksum256.from(digest)));
}
