import type { PrivateKey } from '@libs/chain-api/antelope';
import { convertNorvixPhraseToPvtKey } from '@/services/keys/conversions';
import { keychainAccessService } from '../keychain/keychainAccessService';

const library = () => import('@libs/chain-api/antelope');

// A secret that is read here is used for one signature. It is not stored anywhere, and no error message
// contains it.

/** Returns the private key for a public one, or undefined if none is stored or the PIN is wrong. */
async function storedPrivateKey(publicKey: string, pin?: string): Promise<PrivateKey | undefined> {
  const secret = await keychainAccessService.getItem(publicKey, { pin });
  if (!secret) return undefined;
  const { PrivateKey } = await library();
  try {
    return PrivateKey.from(convertNorvixPhraseToPvtKey(secret));
  } catch {
    throw new Error('The stored key cannot be read');
  }
}

/**
 * Signs 32 bytes and returns the signature in the chain's string format. The public key may be in
 * its legacy format.
 */
export async function signDigest(
  publicKey: string,
  digest: Uint8Array,
  pin?: string,
): Promise<string> {
  const { Checksum256, PublicKey } = await library();
  const privateKey = await storedPrivateKey(String(PublicKey.from(publicKey)), pin);
  if (!privateKey) throw new Error('No private key was found');
  return String(privateKey.signDigest(Checksum256.from(digest)));
}
