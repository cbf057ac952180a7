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

/** The wallet of a recovery phrase. After an X or P address has been used, it shows the next one. */
export class MnemonicWallet extends TavroWallet {
  /**
   * Creates the wallet. With `onNorvixPath` the C-Chain key is the phrase's first Norvix key, so that the
   * phrase has the same address on the C-Chain and on the EVM networks. Otherwise all keys are derived as in
   * other Tavro wallets.
   */
  static fromMnemonic(phrase: string, onNorvixPath = false): MnemonicWallet {
    const tree = new KeyTree(phrase);
    const account = onNorvixPath ? NORVIX_ACCOUNT_PATH : TAVRO_ACCOUNT_PATH;
    const external = new HDNode(tree.nodeAt(`${account}/0`));
    const internal = new HDNode(tree.nodeAt(`${account}/1`));
    return new MnemonicWallet({
      // The X-Chain and the P-Chain have the same addresses, but may have used a different number of them.
      external: new HDAddressList(external),
      platform: new HDAddressList(external),
      change: new HDAddressList(internal),
      evmKey: tree.privateKeyAt(onNorvixPath ? norvixKeyPath(0) : EVM_KEY_PATH),
      privateKeyOf: (address) => external.privateKeyOf(address) ?? internal.privateKeyOf(address),
    });
  }

  /**
   * Finds the addresses that were used on the X-Chain and the P-Chain, and moves on to the next unused ones.
   * It never throws: after a network error the next update of the balance does the same.
   */
  async resetHdIndices(): Promise<void> {
    await Promise.allSettled([this.updateUtxosX(), this.updateUtxosP()]);
  }
}
