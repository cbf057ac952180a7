import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';

export const loadKit = () => import('./walletConnectKit');

/**
 * Holds the only instance of WalletKit, the client of WalletConnect. It stays until the app is closed, even
 * if the user switches the network, since a second instance would receive all requests again.
 */
class Web3WalletSingleton {
  /** Undefined until a Tavro or EVM wallet, or the link of a site, has started it. */
  instance?: IWalletKit;

  private starting?: Promise<void>;
  private readonly startListeners = new Set<(kit: IWalletKit) => void>();

  initialize(): Promise<void> {
    this.starting ??= this.start().finally(() => {
      this.starting = undefined;
    });
    return this.starting;
  }

  /** Returns WalletKit, and starts it if it does not run. @throws if that fails */
  async require(): Promise<IWalletKit> {
    await this.initialize();
    if (!this.instance) throw new Error('WalletConnect could not be started');
    return this.instance;
  }

  /**
   * Calls the listener as soon as WalletKit runs, but does not start it. The returned function
   * removes the listener.
   */
  whenStarted(listener: (kit: IWalletKit) => void): () => void {
    if (this.instance) listener(this.instance);
    else this.startListeners.add(listener);
    return () => this.startListeners.delete(listener);
  }

  private async start(): Promise<void> {
    if (this.instance) return;
    try {
      const { openWalletConnectKit } = await loadKit();
      this.instance = await openWalletConnectKit();
      for (const listener of this.startListeners) listener(this.instance);
      this.startListeners.clear();
    } catch (error) {
      debug.error('Error while initializing web3wallet', getErrorMessage(error));
    }
  }
}

export const web3wallet = new Web3WalletSingleton();
