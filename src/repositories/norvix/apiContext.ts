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
  /** The document that lists the network's current services, or undefined if it does not arrive in time. */
  chainInfo: Promise<ChainEndpointsInfo | undefined>;
}

/**
 * The maximum number of URLs that are used from each list of the public document. Several nodes and indexers are
 * asked in parallel, and requests to thousands of false ones would block the app.
 */
const MAX_LISTED = 10;

const logError = (error: unknown): undefined => {
  debug.error('Error initializing chainClient', error);
};

/** Creates the context without waiting for a service. Each request waits until its service's URL is known. */
export async function createApiContext(
  chainName: string = appService.wallet.chainName,
): Promise<ApiContext> {
  // The shared constants change when another network is selected. This client must keep its network, so it
  // has its own constants.
  constants.initialize(chainName);
  const ownConstants = new Constants();
  ownConstants.initialize(chainName);

  const apiClient = new ApiClass();
  apiClient.initialize(ownConstants);
  await appService.wallet.initialize(apiClient);

  const chainInfo = waitAtMost(REQUEST_TIMEOUT, apiClient.getChainInfo());
  connectListedServices(chainInfo, apiClient, ownConstants);
  await keychainAccessService.initialize().catch(logError);

  // This must come last, since every initialisation of the client drops its signature provider.
  apiClient.api.signatureProvider = new NorvixSignatureProvider(ownConstants.CHAIN_ID);
  return { apiClient, constants: ownConstants, chainInfo };
}

/**
 * Connects the client to the listed services. `configured` replaces those that are missing or invalid. Nodes
 * decide more than the other services, and anyone who can change the public document could name false ones. So
 * the listed nodes are tried last, in case all configured ones are down.
 */
function connectListedServices(
  chainInfo: ApiContext['chainInfo'],
  client: ApiClass,
  configured: Constants,
): void {
  const deadline = Date.now() + REQUEST_TIMEOUT;
  const listedOr = <Url>(
    configuredUrl: Url,
    readListed: (info: ChainEndpointsInfo) => Url | undefined | Promise<Url | undefined>,
  ): Promise<Url> =>
    chainInfo
      .then((info) => info && readListed(info))
      .catch(logError)
      .then((listed) => listed || configuredUrl);
  const allNodes = async (
    configuredNodes: string[],
    readListed: (info: ChainEndpointsInfo) => string[],
  ) => {
    const listed = await listedOr<string[]>([], (info) =>
      nodeList(readListed(info))?.filter(isReachable).slice(0, MAX_LISTED),
    );
    return [...new Set([...configuredNodes, ...listed])];
  };

  client.initialize(configured, {
    rpcEndpoints: allNodes(configured.DEFAULT_ENDPOINTS, (info) => info.rpcEndpoints),
    actionsRpcEndpoints: allNodes(configured.ACTIONS_ENDPOINTS, (info) => info.actionsRpcEndpoints),
    lightEndpoint: listedOr(configured.LIGHT_API ?? '', (info) =>
      info.lightEndpoints.find(isReachable),
    ),
    hyperionEndpoint: listedOr(configured.HYPERION_URL ?? '', async (info) => {
      const indexers = info.hyperionEndpoints.filter(isReachable).slice(0, MAX_LISTED);
      return (await getFastestSyncedEndpoint(indexers, deadline - Date.now())) ?? indexers[0];
    }),
  });
}

/**
 * Returns whether the app can reach a URL. In the browser the page's content security policy blocks every
 * host that the settings do not name.
 */
const isReachable = (url: string): boolean =>
  !inBrowser || originsOf(settings).some((origin) => `${url}/`.startsWith(`${origin}/`));
