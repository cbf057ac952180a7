import { type IWalletKit, WalletKit } from '@reown/walletkit';
import { Core } from '@walletconnect/core';
import { ONE_SECOND } from '@/lib/time';
import { TOLVANE_ICON_URL, TOLVANE_SHORT_URL } from '@/services/networks/endpoints';
import { config } from '@/services/networks/evmChains';
import { settings } from '@/settings/settings';
import { WALLET_NAME } from '@/types/contractNames';

// The only file that imports WalletConnect: it is large, and loaded when a wallet needs it.

export async function openWalletConnectKit(): Promise<IWalletKit> {
  const core = new Core({
    projectId: config.wcProjectId,
    relayUrl: settings.walletConnect.relay,
    telemetryEnabled: false,
    logger: 'error',
  });
  // Each start would be reported to the library's maker, whatever the option above says.
  core.eventClient.init = async () => {};
  // A proposal waits for the host that vouches for its sender, without an end if that is down. An
  // unknown sender is what the user is told then.
  const { verify } = core;
  const vouch = verify.resolve;
  verify.resolve = (request) => Promise.race([vouch(request), failAfter(ONE_SECOND)]);

  return WalletKit.init({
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
}

const failAfter = (ms: number) =>
  new Promise<never>((_, reject) => setTimeout(() => reject(new Error('Too late')), ms));
