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

/** What the repositories of one Norvix network work with. */
interface ApiContext {
  apiClient: ApiClass;
  constants: Constants;
  /** The network's current services, if their document comes in time. */
  chainInfo: Promise<ChainEndpointsInfo | undefined>;
}

const logged = (error: unknown): undefined => {
  debug.error('Error initializing chainClient', error);
};

/** Waits for no service: requests that need the address of one wait until it is known. */
export async function createApiContext(
  chainName: string = appService.wallet.chainName,
): Promise<ApiContext> {
  // The shared constants follow the last network, the client's own ones stay with theirs.
  constants.initialize(chainName);
  const ownConstants = new Constants();
  ownConstants.initialize(chainName);

  const apiClient = new ApiClass();
  apiClient.initialize(ownConstants);
  await appService.wallet.initialize(apiClient);

  const chainInfo = waitAtMost(REQUEST_TIMEOUT, apiClient.getChainInfo());
  followServicesOf(chainInfo, apiClient, ownConstants);
  await keychainAccessService.initialize().catch(logged);

  // Comes last: every initialisation of the client drops its signature provider.
  apiClient.api.signatureProvider = new NorvixSignatureProvider(ownConstants.CHAIN_ID);
  return { apiClient, constants: ownConstants, chainInfo };
}

/** The constants' own services stand in for what the document does not tell, or tells badly. */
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
  // The configured nodes stay behind the document's, which may all be gone.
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

/** In the browser the page's content policy blocks every host that the settings do not name. */
const isReachable = (url: string): boolean =>
  !inBrowser || originsOf(settings).some((origin) => `${url}/`.startsWith(`${origin}/`));
