import { readItemInBrowser } from '@/platform/device/storage';
import { isNorvixChain } from '@/services/networks/chainFamilies';
import { config } from '@/services/networks/evmChains';
import { settings } from '@/settings/settings';
import type { NorvixChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';

const { appChain, deploymentBranch, developmentHostLabel } = settings.web;
const TEST = 'testnet';

/** Chooses the Norvix network of the browser build, before anything else starts. */
class NorvixWebConstants {
  /** The network on which the app connects to other wallets. The setting `appChain` does not change it. */
  private chain: NorvixChainName = config.defaultChainName;

  initialize(): void {
    const stored = readItemInBrowser(EStoreKeys.ChainNameKey) ?? '';
    if (isNorvixChain(stored)) {
      this.chain = stored;
      return;
    }
    this.chain = isTestDeployment() ? config.testChainName : config.defaultChainName;
    if (this.CHAIN !== this.chain) {
      debug.error(`The app runs on ${this.CHAIN}, its link to other wallets on ${this.chain}`);
    }
  }

  /** The network of the app as long as the user has not chosen one. */
  get CHAIN(): string {
    return appChain || this.chain;
  }

  // The members below describe the network of the link to other wallets. They are for the sign-in kit
  // (see webWalletLink.ts), which no build contains yet.

  isMainnet(): boolean {
    return this.chain === config.defaultChainName;
  }
  /** The URLs of nodes, the preferred one first. */
  get ENDPOINTS(): string[] {
    return settings.norvix[this.chain].nodes.slice(0, 2);
  }
  get CHAIN_ID(): string {
    return settings.norvix[this.chain].chainId;
  }
}

function isTestDeployment(): boolean {
  const labels = location.hostname.split('.');
  return (
    labels.includes(TEST) || labels.includes(developmentHostLabel) || deploymentBranch === TEST
  );
}

export const norvixWebConstants = new NorvixWebConstants();
