import { chainSettings } from './chainSettings';
import { generateProviderEndpoints, type NetworkConstants, networkConstants } from './networks';

/**
 * Returns a network's constants for a client that is created with a name (`new ApiClass('fio')`). For some
 * networks such a client uses other servers than the app, which creates its client without a name.
 */
export function clientNetworkConstants(key: string): NetworkConstants | undefined {
  const constants = networkConstants(key);
  if (!constants) return undefined;
  switch (key) {
    case 'norvix':
    case 'norvix-test':
      return {
        ...constants,
        ATOMICASSETS_API: chainSettings().norvix[key].alternativeAtomicAssets,
      };
    case 'fio':
    case 'fio-test': {
      const nodes = constants.DEFAULT_ENDPOINTS.slice(1);
      return {
        ...constants,
        DEFAULT_ENDPOINTS: nodes,
        ACTIONS_ENDPOINTS: nodes,
        TRANSACTIONS_ENDPOINTS: nodes,
        PROVIDER_ENDPOINTS: generateProviderEndpoints(constants.CHAIN_ID, nodes),
      };
    }
    default:
      return constants;
  }
}
