import { simulated } from '../simulated';
import { memoryVault } from './memoryVault';
import { secureStoreOn } from './secureStoreOn';
import type { SecureStore, SecureStoreOptions } from './secureStoreTypes';
import type { Vault } from './vault';

// Each service has one vault, so that every store opened for it sees the same items.
const inMemory = new Map<string, Vault>();

function memoryOf(service: string): Vault {
  const vault = inMemory.get(service) ?? memoryVault();
  inMemory.set(service, vault);
  return vault;
}

/** The web target keeps secrets in memory only: a reload forgets them. */
export const openSecureStore = (options: SecureStoreOptions): SecureStore =>
  secureStoreOn(simulated?.vault(options.service) ?? memoryOf(options.service), options);
