import { HDAddressList } from './addressList';
import { HDNode } from './hdNode';
import {
  EVM_KEY_PATH,
  KeyTree,
  NORVIX_ACCOUNT_PATH,
  norvixKeyPath,
  TAVRO_ACCOUNT_PATH,
} from './phrase';
import { TavroWallet } from './wallet';

/**
 * The wallet of a recovery phrase. On the X-Chain and the P-Chain it has a new address once one has been
 * used.
 */
export class MnemonicWallet extends TavroWallet {
  /**
   * Creates the wallet. On the Norvix path the C-Chain key is the phrase's first Norvix key, so that the
   * phrase has one address on the Tavro and the EVM networks. Otherwise it is derived as in Tavro wallets.
   */
  static fromMnemonic(phrase: string, onNorvixPath = false): MnemonicWallet {
    const tree = new KeyTree(phrase);
    const account = onNorvixPath ? NORVIX_ACCOUNT_PATH : TAVRO_ACCOUNT_PATH;
    const external = new HDNode(tree.nodeAt(`${account}/0`));
    const internal = new HDNode(tree.nodeAt(`${account}/1`));
    return new MnemonicWallet({
      // The X-Chain and the P-Chain have the same keys, but separate lists of the used ones.
      external: new HDAddressList(external),
      platform: new HDAddressList(external),
      change: new HDAddressList(internal),
      evmKey: tree.privateKeyAt(onNorvixPath ? norvixKeyPath(0) : EVM_KEY_PATH),
      privateKeyOf: (address) => external.privateKeyOf(address) ?? internal.privateKeyOf(address),
    });
  }

  /** Finds the used addresses. It never throws: after a network error the next update finds them. */
  async resetHdIndices(): Promise<void> {
    await Promise.allSettled([this.updateUtxosX(), this.updateUtxosP()]);
  }
}
