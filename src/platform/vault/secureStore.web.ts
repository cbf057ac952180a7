import { simulatedPhone } from '../simulatedPhone';
import { memoryVault } from './memoryVault';
import { secureStoreOn } from './secureStoreOn';
import type { SecureStore, SecureStoreOptions } from './secureStoreTypes';
import type { Vault } from './vault';

const memoryVaults = new Map<string, Vault>();

/** Returns the same vault for every store of a service, so that all of them see the same items. */
function memoryVaultOf(service: string): Vault {
  const vault = memoryVaults.get(service) ?? memoryVault();
  memoryVaults.set(service, vault);
  return vault;
}

/** The web target keeps secrets in memory only: a reload forgets them. */
export const openSecureStore = (options: SecureStoreOptions): SecureStore =>
  secureStoreOn(simulatedPhone?.vault(options.service) ?? memoryVaultOf(options.service), options);
