import { type IWalletKit, WalletKit } from '@reown/walletkit';
import { Core } from '@walletconnect/core';
import { TOLVANE_ICON_URL, TOLVANE_SHORT_URL } from '@/services/networks/endpoints';
import { config } from '@/services/networks/evmChains';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/appNames';
import { patchCore, patchKit } from './patches/patchWalletKit';
import { keepProposals } from './pendingProposals';

// Other files import only types of the WalletConnect library. Because the library is large, this file
// is loaded only when a wallet needs it.

export { buildApprovedNamespaces, getSdkError } from '@walletconnect/utils';

export async function openWalletConnectKit(): Promise<IWalletKit> {
  const core = new Core({
    projectId: config.wcProjectId,
    relayUrl: settings.walletConnect.relay,
    telemetryEnabled: false,
    logger: 'error',
  });
  patchCore(core);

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
  patchKit(kit);
  keepProposals(kit);
  return kit;
}
