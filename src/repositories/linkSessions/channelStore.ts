import { randomUuid } from '@/lib/uuid';
import { randomBytes } from '@/platform/vault/random';
import { openSecureStore } from '@/platform/vault/secureStore';
import { norvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkChannel } from './managerStorage';

/**
 * The secure store of the request keys, by account. It is separate from that of the wallet's keys, which the
 * app lists to find out whether a PIN is set.
 */
export const requestKeys = () => openSecureStore({ service: 'norvix.link_sessions' });

export const createChannel = (linkUrl = DEFAULT_SERVICE): LinkChannel => ({
  linkId: randomUuid(),
  linkUrl,
  requestKey: norvixPrivateKey(randomBytes(32)),
});
