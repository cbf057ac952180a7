import { randomUuid } from '@/lib/uuid';
import { randomBytes } from '@/platform/vault/random';
import { openSecureStore } from '@/platform/vault/secureStore';
import { norvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkChannel } from './managerStorage';

/**
 * Opens the secure store of the keys that decrypt the requests of link sessions, by account. It is separate
 * from that of the wallet's keys, because the app takes any key there as a sign that a PIN is set.
 */
export const requestKeyStore = () => openSecureStore({ service: 'norvix.link_sessions' });

export const createChannel = (linkUrl = DEFAULT_SERVICE): LinkChannel => ({
  linkId: randomUuid(),
  linkUrl,
  requestKey: norvixPrivateKey(randomBytes(32)),
});
