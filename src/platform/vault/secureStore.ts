/*
 * Opens a secure store on the phone's own vault for the service in the options.
 */
import { phoneVault } from './phoneVault';
import { secureStoreOn } from './secureStoreOn';
import type { SecureStore, SecureStoreOptions } from './secureStoreTypes';

export const openSecureStore = (options: SecureStoreOptions): SecureStore =>
  secureStoreOn(phoneVault(options.service), options);
