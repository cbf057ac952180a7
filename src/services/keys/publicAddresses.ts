import { evmAddressOfPrivateKey } from '@libs/evm/address';
import {
  EVM_KEY_PATH,
  KeyTree,
  NORVIX_ACCOUNT_PATH,
  norvixKeyPath,
  TAVRO_ACCOUNT_PATH,
} from '@libs/tavro-client/kit/phrase';
import { privateKeyBytes } from './conversions';
import { isMnemonicPhrase, isNVXMnemonic } from './mnemonic';
import { norvixKeyPair } from './norvixKeys';

/** The public data with which the holdings of a wallet can be looked up, but not spent. */
export interface AddressRecord {
  /** The public key that owns the Norvix accounts. */
  nvx?: string;
  /** The address on the derivation path of EVM wallets, or the only address of a private key. */
  evmAddress60?: string;
  /** The address of a phrase's first Norvix key. */
  evmAddress194?: string;
  /** The extended public key of the X-Chain and the P-Chain on the Norvix path. */
  xpubNvx?: string;
  /** The same on Tavro's own path. */
  xpubAvax?: string;
}

/** @throws for a key on the curve R1, which exists on the Norvix networks only */
export const norvixPublicKeyOf = (secret: string): string =>
  norvixKeyPair(
    isMnemonicPhrase(secret)
      ? new KeyTree(secret).privateKeyAt(norvixKeyPath(0))
      : privateKeyBytes(secret),
  ).publicKey;

/** Returns the `addresses` of the `AuthRecord` for a phrase or key. Only a Norvix phrase has two. */
export function walletAddressesOf(secret: string): string[] {
  if (!isMnemonicPhrase(secret)) return [evmAddressOfPrivateKey(privateKeyBytes(secret))];
  const tree = new KeyTree(secret);
  const paths = isNVXMnemonic(secret) ? [norvixKeyPath(0), EVM_KEY_PATH] : [EVM_KEY_PATH];
  return paths.map((path) => evmAddressOfPrivateKey(tree.privateKeyAt(path)));
}

/** @throws for anything but a phrase or a key on the curve that all families share */
export function publicAddressesOf(secret: string): AddressRecord {
  if (!isMnemonicPhrase(secret)) {
    const key = privateKeyBytes(secret);
    return { nvx: norvixKeyPair(key).publicKey, evmAddress60: evmAddressOfPrivateKey(key) };
  }
  const tree = new KeyTree(secret);
  const norvixKey = tree.privateKeyAt(norvixKeyPath(0));
  return {
    nvx: norvixKeyPair(norvixKey).publicKey,
    evmAddress60: evmAddressOfPrivateKey(tree.privateKeyAt(EVM_KEY_PATH)),
    evmAddress194: evmAddressOfPrivateKey(norvixKey),
    xpubNvx: tree.nodeAt(NORVIX_ACCOUNT_PATH).publicExtendedKey,
    xpubAvax: tree.nodeAt(TAVRO_ACCOUNT_PATH).publicExtendedKey,
  };
}
