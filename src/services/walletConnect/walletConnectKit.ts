import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { type IWalletKit, WalletKit } from '@reown/walletkit';
import { Core } from '@walletconnect/core';
import { ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { TOLVANE_ICON_URL, TOLVANE_SHORT_URL } from '@/services/networks/endpoints';
import { config } from '@/services/networks/evmChains';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/appNames';
import { refuseForgedMessages } from './forgedMessages';
import { limitMessages, separateSites } from './messageLimits';
import { keepProposals } from './pendingProposals';
import { limitUnsubscribing, reconnectAfterSleep } from './relayConnection';

// Other files import only types of the WalletConnect library. Because the library is large, this file
// is loaded only when a wallet needs it.

export { buildApprovedNamespaces, getSdkError } from '@walletconnect/utils';

/** Long enough for mobile networks, because after a timeout a known scam looks like an unknown site. */
const VERIFY_TIMEOUT_MS = 3 * ONE_SECOND;

export async function openWalletConnectKit(): Promise<IWalletKit> {
  const core = new Core({
    projectId: config.wcProjectId,
    relayUrl: settings.walletConnect.relay,
    telemetryEnabled: false,
    logger: 'error',
  });
  // Without this the library reports each start to its maker, in spite of the option above.
  core.eventClient.init = async () => {};
  configureVerify(core.verify);
  refuseForgedMessages(core);
  limitMessages(core);
  reconnectAfterSleep(core);
  limitUnsubscribing(core);

  const kit = await WalletKit.init({
    core,
    metadata: {
      name: WALLET_NAME,
      description: 'Your access to DeFi',
      url: TOLVANE_SHORT_URL,
      icons: [TOLVANE_ICON_URL],
    },
    // With the queue, each request would wait for a second after the response to the last one.
    signConfig: { disableRequestQueue: true },
  });
  keepProposals(kit);
  separateSites(kit);
  return kit;
}

/**
 * Sets the URL and a timeout of the service that verifies sites. WalletKit has no options for them. Its own requests
 * would also accept cookies. Phones send these to the relay too, which could refuse each later connection.
 */
function configureVerify(verify: IWalletKit['core']['verify']): void {
  const read = (path: string) =>
    fetchWithTimeout(settings.walletConnect.verify + path)
      .then(({ ok, text }) => (ok ? JSON.parse(text) : undefined))
      .catch(() => undefined);
  Object.assign(verify, {
    fetchPublicKey: () => read('/v3/public-key'),
    fetchAttestation: (id: string) => read(`/attestation/${id}?v2Supported=true`),
  });

  // If the service's key cannot be fetched, WalletKit waits for it forever, and so do all requests.
  // After the timeout the user sees an unknown site, and the next request tries again.
  const { resolve } = verify;
  verify.resolve = async (request) => {
    // The verdict can be undefined, so it is wrapped to distinguish it from a timeout.
    const verification = resolve(request).then((verdict) => ({ verdict }));
    const outcome = await waitAtMost(VERIFY_TIMEOUT_MS, verification);
    if (!outcome) {
      Object.assign(verify, { fetchPromise: undefined });
      throw new Error('The verify service does not respond');
    }
    const { verdict } = outcome;
    // WalletKit would treat a response without an origin like one with a wrong origin.
    if (verdict && typeof verdict.origin !== 'string' && verdict.isScam !== true) {
      throw new Error('The verify service names no origin');
    }
    return verdict;
  };
}
