import { ApiClass } from '@libs/chain-api/apiClass';
import type { ChainEndpointsInfo } from '@libs/chain-api/walletServices';
import { Constants, constants } from '@libs/chain-constants/constants';
import { appService } from '@/services/appService';
import { REQUEST_TIMEOUT } from '../constants';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { getFastestSyncedEndpoint } from './indexerHealth';
import { NorvixSignatureProvider } from './signatureProvider';
import { waitAtMost } from './waitAtMost';

/** What the repositories of one Norvix network work with. */
interface ApiContext {
  apiClient: ApiClass;
  constants: Constants;
  /** The network's current services, if their document came in time. */
  chainInfo?: ChainEndpointsInfo;
}

const logged = (error: unknown): undefined => {
  debug.error('Error initializing chainClient', error);
};

/** Services that are slow or down delay this by their time limits, and never make it fail. */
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

  const [chainInfo] = await Promise.all([
    findCurrentServices(apiClient, ownConstants).catch(logged),
    keychainAccessService.initialize().catch(logged),
  ]);

  // Comes last: every initialisation of the client drops its signature provider.
  apiClient.api.signatureProvider = new NorvixSignatureProvider(ownConstants.CHAIN_ID);
  return { apiClient, constants: ownConstants, chainInfo };
}

async function findCurrentServices(client: ApiClass, own: Constants) {
  const deadline = Date.now() + REQUEST_TIMEOUT;
  const chainInfo = await waitAtMost(REQUEST_TIMEOUT, client.getChainInfo());
  if (!chainInfo) return undefined;
  const { rpcEndpoints, actionsRpcEndpoints, lightEndpoints, hyperionEndpoints } = chainInfo;
  const fastest = await getFastestSyncedEndpoint(hyperionEndpoints, deadline - Date.now());
  client.initialize(own, {
    rpcEndpoints,
    actionsRpcEndpoints,
    lightEndpoint: lightEndpoints[0],
    hyperionEndpoint: fastest ?? hyperionEndpoints[0],
  });
  return chainInfo;
}
