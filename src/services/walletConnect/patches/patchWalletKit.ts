import type { IWalletKit } from '@reown/walletkit';
import { refuseForgedMessages } from './forgedMessages';
import { limitMessages, separateSites } from './messageLimits';
import { limitUnsubscribing, reconnectAfterSleep } from './relayConnection';
import { configureVerify } from './verifyService';

// The wallet replaces members of WalletKit's objects where the package has no option for what it needs. All of them are
// in this folder. Some are not part of the package's types: check each one when you update the package.

/** Has to be called before WalletKit starts, because from then on it receives messages. */
export function patchCore(core: IWalletKit['core']): void {
  // Without this the package reports each start to its maker, even with `telemetryEnabled: false`.
  core.eventClient.init = async () => {};
  configureVerify(core.verify);
  refuseForgedMessages(core);
  limitMessages(core);
  reconnectAfterSleep(core);
  limitUnsubscribing(core);
}

/** Replaces the members of objects that exist only after the start. */
export function patchKit(kit: IWalletKit): void {
  keepFirstProposal(kit);
  separateSites(kit);
}

/** Never replaces a stored proposal, so that the site on the sheet is the one that gets connected. */
function keepFirstProposal({ engine }: IWalletKit): void {
  const { proposal } = engine.signClient;
  const { set } = proposal;
  proposal.set = async (id, value) => {
    if (!proposal.keys.includes(id)) await set(id, value);
  };
}
