import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';

/**
 * Holds the WalletConnect kit. There is one for the life of the app: a second one would hear every
 * request again. It knows nothing of networks, so a switch leaves it alone.
 */
class Web3WalletSingleton {
  /** Absent until a Tavro or EVM wallet has started. */
  instance?: IWalletKit;

  private starting?: Promise<void>;

  initialize(): Promise<void> {
    this.starting ??= this.start().finally(() => {
      this.starting = undefined;
    });
    return this.starting;
  }

  private async start(): Promise<void> {
    if (this.instance) return;
    try {
      const { openWalletConnectKit } = await import('./walletConnectKit');
      this.instance = await openWalletConnectKit();
    } catch (error) {
      debug.error('Error while initializing web3wallet', getErrorMessage(error));
    }
  }
}

export const web3wallet = new Web3WalletSingleton();
