import { sha256 } from '@noble/hashes/sha2.js';
import { concatBytes, hexToBytes } from '@noble/hashes/utils.js';
import type { SignArguments } from './transactionApi';

/** Returns the 32 bytes that a key signs. They bind the transaction to its chain. */
export function signingDigest({
  chainId,
  serializedTransaction,
  serializedContextFreeData: data,
}: Omit<SignArguments, 'requiredKeys'>): Uint8Array {
  const contextFreeDigest = data?.length ? sha256(data) : new Uint8Array(32);
  return sha256(concatBytes(hexToBytes(chainId), serializedTransaction, contextFreeDigest));
}
