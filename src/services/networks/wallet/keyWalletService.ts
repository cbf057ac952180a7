import { convertNorvixPhraseToPvtKey } from '@/services/keys/conversions';
import { isNVXMnemonic, isTavroMnemonic } from '@/services/keys/mnemonic';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import type { ChainName, EBlockchains } from '@/types/chains';
import type { RepositorySet } from '@/types/repositories';
import type { StoreHandle } from '@/types/state';
import { WalletServiceBase } from './walletServiceBase';

/** Base of the families whose wallets are created from a private key and support WalletConnect. */
export abstract class KeyWalletService<
  Family extends EBlockchains,
  Name extends ChainName,
> extends WalletServiceBase<Family, Name> {
  readonly isNorvixWallet = false;
  readonly isPvtKeyRequiredForInit = true;

  /** Does nothing, since only Norvix wallets need the chain client. */
  async initialize(_chainClient: unknown): Promise<void> {}

  async initApp(repositories: RepositorySet, store: StoreHandle): Promise<void> {
    repositories.transaction.setStoreToSignatureProvider(store);
    // Balances must not wait for the WalletConnect client, which is large.
    void web3wallet.initialize();
  }

  protected abstract fromNorvixKey(key: string): string;
  protected abstract fromTavroPhrase(phrase: string): string;

  protected keyOfPhrase(phrase: string): string {
    if (isNVXMnemonic(phrase)) return this.fromNorvixKey(convertNorvixPhraseToPvtKey(phrase));
    if (isTavroMnemonic(phrase)) return this.fromTavroPhrase(phrase);
    throw new Error(`The mnemonic phrase is not supported on the ${this.chainName} network.`);
  }
}
