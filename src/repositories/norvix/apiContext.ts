import { ApiClass, nodeList } from '@libs/chain-api/apiClass';
import type { ChainEndpointsInfo } from '@libs/chain-api/walletServices';
import { Constants, constants } from '@libs/chain-constants/constants';
import { waitAtMost } from '@/lib/wait';
import { inBrowser } from '@/platform/target';
import { appService } from '@/services/appService';
import { originsOf } from '@/settings/origins';
import { settings } from '@/settings/settings';
import { REQUEST_TIMEOUT } from '../constants';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { getFastestSyncedEndpoint } from './indexerHealth';
import { NorvixSignatureProvider } from './signatureProvider';

/** The clients and constants for the repositories of one Norvix network. */
interface ApiContext {
  apiClient: ApiClass;
  constants: Constants;
  /** The network's current services, if their document arrives in time. */
  chainInfo: Promise<ChainEndpointsInfo | undefined>;
}

const logged = (error: unknown): undefined => {
  debug.error('Error initializing chainClient', error);
};

/** Creates the context without waiting for a service. Requests wait until the URL of theirs is known. */
export async function createApiContext(
  chainName: string = appService.wallet.chainName,
): Promise<ApiContext> {
  // The shared constants follow the last network, and the client's own ones stay on theirs.
  constants.initialize(chainName);
  const ownConstants = new Constants();
  ownConstants.initialize(chainName);

  const apiClient = new ApiClass();
  apiClient.initialize(ownConstants);
  await appService.wallet.initialize(apiClient);

  const chainInfo = waitAtMost(REQUEST_TIMEOUT, apiClient.getChainInfo());
  followServicesOf(chainInfo, apiClient, ownConstants);
  await keychainAccessService.initialize().catch(logged);

  // This must come last, since every initialisation of the client drops its signature provider.
  apiClient.api.signatureProvider = new NorvixSignatureProvider(ownConstants.CHAIN_ID);
  return { apiClient, constants: ownConstants, chainInfo };
}

/** Uses the services of the document. The constants provide those that are missing or invalid in it. */
function followServicesOf(
  chainInfo: ApiContext['chainInfo'],
  client: ApiClass,
  own: Constants,
): void {
  const deadline = Date.now() + REQUEST_TIMEOUT;
  const choose = <Address>(
    from: (info: ChainEndpointsInfo) => Address | undefined | Promise<Address | undefined>,
    usual: Address,
  ): Promise<Address> =>
    chainInfo
      .then((info) => info && from(info))
      .catch(logged)
      .then((found) => found || usual);
  // The configured nodes follow those of the document, which may all be down.
  const nodes = (from: (info: ChainEndpointsInfo) => string[], usual: string[]) =>
    choose((info) => nodeList(from(info))?.filter(isReachable), []).then((listed: string[]) => [
      ...new Set([...listed, ...usual]),
    ]);

  client.initialize(own, {
    rpcEndpoints: nodes((info) => info.rpcEndpoints, own.DEFAULT_ENDPOINTS),
    actionsRpcEndpoints: nodes((info) => info.actionsRpcEndpoints, own.ACTIONS_ENDPOINTS),
    lightEndpoint: choose((info) => info.lightEndpoints.find(isReachable), own.LIGHT_API ?? ''),
    hyperionEndpoint: choose(async (info) => {
      const all = info.hyperionEndpoints.filter(isReachable);
      return (await getFastestSyncedEndpoint(all, deadline - Date.now())) ?? all[0];
    }, own.HYPERION_URL ?? ''),
  });
}

/**
 * Returns whether the app can reach a URL. In the browser the page's content security policy blocks every
 * host that the settings do not name.
 */
const isReachable = (url: string): boolean =>
  !inBrowser || originsOf(settings).some((origin) => `${url}/`.startsWith(`${origin}/`));
