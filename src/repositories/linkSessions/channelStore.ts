import { randomUuid } from '@/lib/uuid';
import { randomBytes } from '@/platform/vault/random';
import { openSecureStore } from '@/platform/vault/secureStore';
import { norvixPrivateKey } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkChannel } from './managerStorage';

/** By account. Apart from the wallet's keys, whose list tells whether a PIN is set. */
export const requestKeys = () => openSecureStore({ service: 'norvix.link_sessions' });

export const newChannel = (linkUrl = DEFAULT_SERVICE): LinkChannel => ({
  linkId: randomUuid(),
  linkUrl,
  requestKey: norvixPrivateKey(randomBytes(32)),
});
