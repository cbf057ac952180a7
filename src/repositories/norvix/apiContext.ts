import { ApiClass } from '@libs/chain-api/apiClass';
import { Constants, constants } from '@libs/chain-constants/constants';
import { appService } from '@/services/appService';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { NorvixSignatureProvider } from './signatureProvider';

/** The clients and constants for the repositories of one Norvix network. */
interface ApiContext {
  apiClient: ApiClass;
  constants: Constants;
}

const logError = (error: unknown): undefined => {
  debug.error('Error initializing chainClient', error);
};

/**
 * Creates the context without waiting for a service. It uses only services of the settings, because a public list of
 * others could name false ones.
 */
export async function createApiContext(
  chainName: string = appService.wallet.chainName,
): Promise<ApiContext> {
  // The shared constants change when another network is selected. This client must keep its network, so it
  // has its own constants.
  constants.initialize(chainName);
  const ownConstants = new Constants();
  ownConstants.initialize(chainName);

  const apiClient = new ApiClass();
  apiClient.initialize(ownConstants, { hyperionEndpoints: ownConstants.HYPERION_ENDPOINTS });
  await appService.wallet.initialize(apiClient);

  await keychainAccessService.initialize().catch(logError);

  // This must come last, since every initialisation of the client drops its signature provider.
  apiClient.api.signatureProvider = new NorvixSignatureProvider(ownConstants.CHAIN_ID);
  return { apiClient, constants: ownConstants };
}
