import { secp256k1 } from '@noble/curves/secp256k1.js';
import { bytesToNumberBE, numberToBytesBE } from '@noble/curves/utils.js';
import { hmac } from '@noble/hashes/hmac.js';
import { sha512 } from '@noble/hashes/sha2.js';
import { concatBytes } from '@noble/hashes/utils.js';
import type { HDKey } from '@scure/bip32';
import { addressOfPublicKey } from './addresses';

const { Point } = secp256k1;

/** A branch of a phrase's key tree (BIP-32), whose children are the keys of a list of addresses. */
export class HDNode {
  private readonly addresses: string[] = [];
  private readonly publicKey: Uint8Array;
  private readonly chainCode: Uint8Array;
  private readonly point: typeof Point.BASE;

  constructor(private readonly key: HDKey) {
    if (!key.publicKey || !key.chainCode) throw new Error('Not a branch of a key tree');
    this.publicKey = key.publicKey;
    this.chainCode = key.chainCode;
    this.point = Point.fromBytes(key.publicKey);
  }

  addressAt(index: number): string {
    this.addresses[index] ??= this.deriveAddress(index);
    return this.addresses[index];
  }

  /** Of an address that `addressAt` has given. */
  privateKeyOf(address: string): Uint8Array | undefined {
    const index = this.addresses.indexOf(address);
    return index < 0 ? undefined : (this.key.deriveChild(index).privateKey ?? undefined);
  }

  // From the public key alone: a scan makes hundreds, and this takes a third of the time.
  private deriveAddress(index: number): string {
    const mac = hmac(
      sha512,
      this.chainCode,
      concatBytes(this.publicKey, numberToBytesBE(index, 4)),
    );
    const offset = Point.BASE.multiplyUnsafe(bytesToNumberBE(mac.subarray(0, 32)));
    return addressOfPublicKey(this.point.add(offset).toBytes(true));
  }
}
