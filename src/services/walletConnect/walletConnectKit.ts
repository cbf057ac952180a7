import { type IWalletKit, WalletKit } from '@reown/walletkit';
import { Core } from '@walletconnect/core';
import { ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { TOLVANE_ICON_URL, TOLVANE_SHORT_URL } from '@/services/networks/endpoints';
import { config } from '@/services/networks/evmChains';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/contractNames';
import { keepProposals } from './waitingProposals';

// The only file that imports WalletConnect: it is large, and loaded when a wallet needs it.

export { buildApprovedNamespaces, getSdkError } from '@walletconnect/utils';

/** Long enough for a mobile network: a scam that is not reported in time passes as unknown. */
const VERIFY_TIMEOUT = 3 * ONE_SECOND;

export async function openWalletConnectKit(): Promise<IWalletKit> {
  const core = new Core({
    projectId: config.wcProjectId,
    relayUrl: settings.walletConnect.relay,
    telemetryEnabled: false,
    logger: 'error',
  });
  // Each start would be reported to the library's maker, whatever the option above says.
  core.eventClient.init = async () => {};
  configureVerify(core.verify);

  const kit = await WalletKit.init({
    core,
    metadata: {
      name: WALLET_NAME,
      description: 'Your access to DeFi',
      url: TOLVANE_SHORT_URL,
      icons: [TOLVANE_ICON_URL],
    },
    // Else each request is held back for a second after the answer to the one before.
    signConfig: { disableRequestQueue: true },
  });
  keepProposals(kit);
  return kit;
}

/** The kit has no options for the service that vouches for a site's origin, so its members are set. */
function configureVerify(verify: IWalletKit['core']['verify']): void {
  const host = settings.walletConnect.verify;
  Object.assign(verify, { verifyUrlV3: `${host}/v3`, getVerifyUrl: () => host });

  // Once the service's key could not be fetched, the kit waits for it without an end, and every
  // request with it. The user is told of an unknown sender then, and the next request tries anew.
  const { resolve } = verify;
  verify.resolve = async (request) => {
    const outcome = await waitAtMost(VERIFY_TIMEOUT, Promise.all([resolve(request)]));
    if (!outcome) {
      Object.assign(verify, { fetchPromise: undefined });
      throw new Error('The verify service does not respond');
    }
    const [verdict] = outcome;
    // The kit would take a response that names no origin for one that names another.
    if (verdict && typeof verdict.origin !== 'string' && verdict.isScam !== true) {
      throw new Error('The verify service names no origin');
    }
    return verdict;
  };
}
