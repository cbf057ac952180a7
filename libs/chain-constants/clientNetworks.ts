import { chainAddresses } from './addresses';
import { generateProviderEndpoints, type NetworkConstants, networkConstants } from './networks';

/** Returns a network's constants for a client that is created by chain name. Some name other servers. */
export function clientNetworkConstants(key: string): NetworkConstants | undefined {
  const row = networkConstants(key);
  if (!row) return undefined;
  switch (key) {
    case 'norvix':
    case 'norvix-test':
      return { ...row, ATOMICASSETS_API: chainAddresses().norvix[key].alternativeAtomicAssets };
    case 'fio':
    case 'fio-test': {
      const nodes = row.DEFAULT_ENDPOINTS.slice(1);
      return {
        ...row,
        DEFAULT_ENDPOINTS: nodes,
        ACTIONS_ENDPOINTS: nodes,
        TRANSACTIONS_ENDPOINTS: nodes,
        PROVIDER_ENDPOINTS: generateProviderEndpoints(row.CHAIN_ID, nodes),
      };
    }
    default:
      return row;
  }
}
