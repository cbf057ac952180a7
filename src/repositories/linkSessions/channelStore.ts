import { bytesToHex } from '@noble/hashes/utils.js';
import { randomBytes } from '@/platform/random';
import { openSecureStore } from '@/platform/secureStore';
import { norvixKeyPair } from '@/services/keys/norvixKeys';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { LinkChannel } from './linkSessionManager';

/** By account. Apart from the wallet's keys, whose list tells whether a PIN is set. */
export const requestKeys = () => openSecureStore({ service: 'norvix.link_sessions' });

/** Version 4: random but for six bits. */
function randomUuid(): string {
  const digits = bytesToHex(randomBytes(16));
  const variant = '89ab'[Number.parseInt(digits.charAt(16), 16) % 4];
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-4$3-${variant}$4-`);
}

export const newChannel = (linkUrl = DEFAULT_SERVICE): LinkChannel => ({
  linkId: randomUuid(),
  linkUrl,
  requestKey: norvixKeyPair(randomBytes(32)).privateKey,
});
