import { secp256k1 } from '@noble/curves/secp256k1.js';
import { bytesToNumberBE, numberToBytesBE } from '@noble/curves/utils.js';
import { hmac } from '@noble/hashes/hmac.js';
import { sha512 } from '@noble/hashes/sha2.js';
import type { HDKey } from '@scure/bip32';
import { addressOfPublicKey } from './addresses';
import { type Affine, offsetPublicKeys } from './pointBatch';

/** A branch of a phrase's key tree (BIP-32), whose children are the keys of a list of addresses. */
export class HDNode {
  private readonly addresses: string[] = [];
  /** The hash from which each child's key is derived, still without the child's index. */
  private readonly hash: ReturnType<typeof hmac.create>;
  private readonly point: Affine;

  constructor(private readonly key: HDKey) {
    if (!key.publicKey || !key.chainCode) throw new Error('Not a branch of a key tree');
    this.hash = hmac.create(sha512, key.chainCode).update(key.publicKey);
    this.point = secp256k1.Point.fromBytes(key.publicKey).toAffine();
  }

  addressAt(index: number): string {
    return this.addressesOf(index, index + 1)[0] as string;
  }

  /**
   * Returns the addresses from `start` to before `end`. Together they are derived much faster than one by
   * one.
   */
  addressesOf(start: number, end: number): string[] {
    const offsets: bigint[] = [];
    for (let index = this.addresses.length; index < end; index++)
      offsets.push(this.offsetOf(index));
    this.addresses.push(...offsetPublicKeys(this.point, offsets).map(addressOfPublicKey));
    return this.addresses.slice(start, end);
  }

  /** Returns the private key of an address that has been derived. */
  privateKeyOf(address: string): Uint8Array | undefined {
    const index = this.addresses.indexOf(address);
    return index < 0 ? undefined : (this.key.deriveChild(index).privateKey ?? undefined);
  }

  /** Returns the difference between a child's key and the branch's key. It depends only on public values. */
  private offsetOf(index: number): bigint {
    const digest = this.hash.clone().update(numberToBytesBE(index, 4)).digest();
    return bytesToNumberBE(digest.subarray(0, 32));
  }
}
