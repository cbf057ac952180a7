import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { onAppStateChange } from '@/platform/device/appState';

/**
 * Replaces the connection to the relay whenever the app has been in the background. A phone can lose it while it
 * sleeps, and neither the system nor WalletKit notices: no site's request would appear until the app is started again.
 */
export function reconnectAfterSleep({ relayer, pairing }: IWalletKit['core']): void {
  let hasSlept = false;
  let reconnected = Promise.resolve();

  function reconnect(): Promise<void> {
    if (hasSlept) {
      hasSlept = false;
      reconnected = relayer
        .restartTransport()
        .catch((error) => debug.error('The relay cannot be reached', getErrorMessage(error)));
    }
    return reconnected;
  }

  onAppStateChange((state) => {
    if (state === 'background') hasSlept = true;
    if (state === 'active') void reconnect();
  });

  // The link of a site in the phone's browser arrives just before the app is active. A new connection would then
  // interrupt the pairing for some seconds.
  const { pair } = pairing;
  pairing.pair = async (params) => {
    await reconnect();
    return pair(params);
  };
}

/**
 * Limits the time for which WalletKit waits until the relay has ended a subscription. If the connection is replaced
 * meanwhile, the response never arrives, and WalletKit would handle no message of any site until the app is started again.
 */
export function limitUnsubscribing({ relayer }: IWalletKit['core']): void {
  const unsubscribe = relayer.unsubscribe.bind(relayer);
  relayer.unsubscribe = (...args) => waitAtMost(3 * ONE_SECOND, unsubscribe(...args));
}
