import { ApiClass, nodeList } from '@libs/chain-api/apiClass';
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
}

/**
 * The maximum number of indexers that are used from the public document. They are asked in parallel, and requests to
 * thousands of false ones would block the app.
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

  const hyperionEndpoint = findIndexer(ownConstants.HYPERION_URL ?? '', apiClient);
  apiClient.initialize(ownConstants, { hyperionEndpoint });
  await keychainAccessService.initialize().catch(logError);

  // This must come last, since every initialisation of the client drops its signature provider.
  apiClient.api.signatureProvider = new NorvixSignatureProvider(ownConstants.CHAIN_ID);
  return { apiClient, constants: ownConstants };
}

/**
 * Returns the URL of the settings' indexer, or that of a listed one if it lags or does not respond. The nodes that the
 * public document lists are not used: anyone who can change it could name false ones, which could block payments.
 */
async function findIndexer(indexer: string, apiClient: ApiClass): Promise<string> {
  if (await getFastestSyncedEndpoint([indexer])) return indexer;
  const chainInfo = waitAtMost(REQUEST_TIMEOUT, apiClient.getChainInfo());
  const listed = await chainInfo.then((info) => nodeList(info?.hyperionEndpoints)).catch(logError);
  const others = reachable(listed ?? []).slice(0, MAX_LISTED);
  // On a slow connection only the first response is late. The listed indexer would stay until the next start.
  const [own, other] = await Promise.all([[indexer], others].map(getFastestSyncedEndpoint));
  return own ?? other ?? indexer;
}

/**
 * Returns the URLs that the app can reach. In the browser the page's content security policy blocks every
 * host that the settings do not name.
 */
function reachable(urls: string[]): string[] {
  if (!inBrowser) return urls;
  const origins = originsOf(settings);
  return urls.filter((url) => origins.some((origin) => `${url}/`.startsWith(`${origin}/`)));
}
