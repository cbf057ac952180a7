import type { PrivateKey } from '@libs/chain-api/antelope';
import { convertNorvixPhraseToPvtKey } from '@/services/keys/conversions';
import { keychainAccessService } from '../keychain/keychainAccessService';

const library = () => import('@libs/chain-api/antelope');

// A secret that is read here lives for one signature: nothing keeps it, and no error text holds it.

/** The private key behind a public one; nothing when none is stored or the PIN is another one. */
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

/** The signature of 32 bytes, in the chain's text form. The key may be given in its legacy form. */
export async function signDigest(key: string, digest: Uint8Array, pin?: string): Promise<string> {
  const { Checksum256, PublicKey } = await library();
  const privateKey = await storedPrivateKey(String(PublicKey.from(key)), pin);
  if (!privateKey) throw new Error('No private key was found');
  return String(privateKey.signDigest(Checksum256.from(digest)));
}
