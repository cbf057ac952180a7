import { bytesToHex } from '@noble/hashes/utils.js';
import { KeyTree, norvixKeyPath } from './phrase';

const FAMILY_EVM_PATH = "m/44'/60'/0'/0/0";

/** The wallet that a recovery phrase has on the Tavro chains. */
export class MnemonicWallet {
  private constructor(private readonly evmPrivateKey: Uint8Array) {}

  /**
   * On the Norvix path the C-Chain key is the phrase's first Norvix key, so that the phrase has one
   * address on the Tavro and the EVM networks; otherwise it is derived as Tavro wallets do.
   */
  static fromMnemonic(phrase: string, onNorvixPath = false): MnemonicWallet {
    const path = onNorvixPath ? norvixKeyPath(0) : FAMILY_EVM_PATH;
    return new MnemonicWallet(new KeyTree(phrase).privateKeyAt(path));
  }

  /** The C-Chain's private key, always 64 digits. */
  getEvmPrivateKeyHex(): string {
    return bytesToHex(this.evmPrivateKey);
  }
}
