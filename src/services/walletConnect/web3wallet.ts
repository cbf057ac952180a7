import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';

export const loadKit = () => import('./walletConnectKit');

/**
 * Holds the WalletConnect kit. There is one for the life of the app: a second one would hear every
 * request again. It knows nothing of networks, so a switch leaves it alone.
 */
class Web3WalletSingleton {
  /** Absent until a Tavro or EVM wallet has started. */
  instance?: IWalletKit;

  private starting?: Promise<void>;
  private readonly waiting = new Set<(kit: IWalletKit) => void>();

  initialize(): Promise<void> {
    this.starting ??= this.start().finally(() => {
      this.starting = undefined;
    });
    return this.starting;
  }

  /** Waits for the kit, and tries again after a start that has failed. */
  async require(): Promise<IWalletKit> {
    await this.initialize();
    if (!this.instance) throw new Error('WalletConnect could not be started');
    return this.instance;
  }

  /** Calls the listener once there is a kit, unless the result is called before. Starts none. */
  whenStarted(listener: (kit: IWalletKit) => void): () => void {
    if (this.instance) listener(this.instance);
    else this.waiting.add(listener);
    return () => this.waiting.delete(listener);
  }

  private async start(): Promise<void> {
    if (this.instance) return;
    try {
      const { openWalletConnectKit } = await loadKit();
      this.instance = await openWalletConnectKit();
      for (const listener of this.waiting) listener(this.instance);
      this.waiting.clear();
    } catch (error) {
      debug.error('Error while initializing web3wallet', getErrorMessage(error));
    }
  }
}

export const web3wallet = new Web3WalletSingleton();
