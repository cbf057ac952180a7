import { phoneVault } from './vault/phoneVault';
import { secureStoreOn } from './vault/secureStoreOn';
import type { SecureStore, SecureStoreOptions } from './vault/secureStoreTypes';

export const openSecureStore = (options: SecureStoreOptions): SecureStore =>
  secureStoreOn(phoneVault(options.service), options);
