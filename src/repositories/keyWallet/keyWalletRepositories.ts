import { getErrorMessage, somethingWentWrong } from '@/lib/errors';
import { waitBriefly } from '@/lib/wait';
import { target } from '@/platform/target';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { toast } from '@/services/feedback/toast';
import { walletAddressesOf } from '@/services/keys/publicAddresses';
import type { AuthRecord } from '@/types/accounts';
import type { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import type { SelectedUser } from '@/types/repositories';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { norvixRepositorySet } from '../norvix/norvixRepositorySet';
import { RepositoriesBase } from '../repositoryBase';
import type { KeyWalletRepository } from './keyWalletRepository';
import { loadStartData } from './startData';

/** The repositories of a Tavro or EVM network. They share one open wallet. */
export abstract class KeyWalletRepositories<Wallet> extends RepositoriesBase<
  KeyWalletRepository<Wallet>
> {
  /** The number of attempts to open a wallet. Only the latest one may set the wallet. */
  private openings = 0;

  /** Must also work offline, because a failure at the start of the app logs the user out. */
  protected abstract openWallet(
    keyOrPhrase: string,
    path?: ENVXTavroKeyDerivation,
  ): Promise<Wallet>;

  /**
   * Builds the Norvix repositories for `initialize`. It never throws: a missing set is built again when it
   * is needed.
   */
  protected static async buildNorvixSet(failure: string): Promise<void> {
    await norvixRepositorySet.initialize().catch((error) => debug.error(failure, error));
  }

  async initWallet({ keyOrPhrase, pbKey }: { keyOrPhrase?: string; pbKey?: string }) {
    if (keyOrPhrase) await this.processInitWallet(keyOrPhrase);
    else await this.tryRestoreWallet(pbKey ?? '');
  }

  async initWalletWithSelectedUser({ user, pin, path }: SelectedUser): Promise<AuthRecord> {
    const keys = [...(user.keys ?? [])];
    const secret = keys[0] && (await keychainAccessService.getItem(keys[0], { pin }));
    if (!secret) throw new Error('No private key found in keychain');
    await this.processInitWallet(secret, path);
    return { ...user, keys, addresses: user.addresses ?? walletAddressesOf(secret) };
  }

  override async postInitialize(done: (logout?: boolean) => void, keys: string[] = []) {
    const [key] = keys;
    if (this.account.isWalletInitialized || !key) return done();
    try {
      // On Android the splash screen must disappear before the PIN screen opens.
      if (target === 'android') done();
      await this.tryRestoreWallet(key);
      if (target !== 'android') done();
    } catch (error) {
      if (!(error instanceof UserCancelledError)) toast.error(somethingWentWrong(error));
      debug.error(`Wallet initialized with error: ${getErrorMessage(error)}`);
      done(true);
    }
  }

  private async processInitWallet(
    keyOrPhrase: string,
    path?: ENVXTavroKeyDerivation,
  ): Promise<void> {
    const opening = ++this.openings;
    const wallet = await this.openWallet(keyOrPhrase, path);
    // A Tavro wallet looks for its used addresses here, which takes seconds on a slow network. If the user has
    // selected another account meanwhile, this wallet's addresses must not appear there, and the user needs no
    // error message.
    if (opening !== this.openings) {
      throw new UserCancelledError('Another wallet has been opened meanwhile');
    }
    for (const repository of this.repositoriesOfAccount) repository.setWallet(wallet);
  }

  private tryRestoreWallet(pbKey: string): Promise<void> {
    return new Promise((resolve, reject) => {
      const open = async (secret: string) => {
        await this.processInitWallet(secret);
        await this.onWalletRestore();
        resolve();
      };
      keychainAccessService.getItemWithCallback(pbKey, open, reject).catch(reject);
    });
  }

  private async onWalletRestore(): Promise<void> {
    const store = this.account.getStore();
    if (!store) return;
    const loading = loadStartData(store);
    // On Android the tabs open immediately after the PIN, and show missing data as loading.
    if (target !== 'android') await waitBriefly(loading);
  }
}
