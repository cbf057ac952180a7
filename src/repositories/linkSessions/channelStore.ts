import { randomUuid } from '@/lib/uuid';
import { randomBytes } from '@/platform/vault/random';
import { openSecureStore } from '@/platform/vault/secureStore';
import { norvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkChannel } from './managerStorage';

/**
 * The request keys by account. They are separate from the wallet's keys, whose list shows whether a PIN is
 * set.
 */
export const requestKeys = () => openSecureStore({ service: 'norvix.link_sessions' });

export const createChannel = (linkUrl = DEFAULT_SERVICE): LinkChannel => ({
  linkId: randomUuid(),
  linkUrl,
  requestKey: norvixPrivateKey(randomBytes(32)),
});
