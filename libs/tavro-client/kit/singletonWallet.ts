import { secp256k1 } from '@noble/curves/secp256k1.js';
import { bintools } from '../binTools';
import { PrivateKeyPrefix } from '../networks';
import { addressOfPublicKey } from './addresses';
import { singleAddress } from './addressList';
import { TavroWallet } from './wallet';

/** A wallet with one key for all three chains. */
export class SingletonWallet extends TavroWallet {
  /** The key is "PrivateKey-" and a cb58 string. No error message contains it. */
  constructor(privateKey: string) {
    const evmKey = privateKey.startsWith(PrivateKeyPrefix)
      ? bintools.cb58Decode(privateKey.slice(PrivateKeyPrefix.length))
      : undefined;
    if (!evmKey || !secp256k1.utils.isValidSecretKey(evmKey)) throw new Error('Invalid Key');
    const list = singleAddress(addressOfPublicKey(secp256k1.getPublicKey(evmKey)));
    super({
      external: list,
      change: list,
      platform: list,
      evmKey,
      privateKeyOf: (address) => (address === list.current ? evmKey : undefined),
    });
  }
}
