import { generateKeyPairSync, sign } from 'node:crypto';
import type { Service } from '../service';

/** The only origin that the service reports as a scam. */
export const SCAM_ORIGIN = 'https://free-bread.example';

const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
const secondsFromNow = (seconds: number) => Math.floor(Date.now() / 1000) + seconds;
const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

function signedToken(claims: object): string {
  const body = `${encode({ alg: 'ES256', typ: 'JWT' })}.${encode(claims)}`;
  const signature = sign('sha256', Buffer.from(body), {
    key: privateKey,
    dsaEncoding: 'ieee-p1363',
  });
  return `${body}.${signature.toString('base64url')}`;
}

const verdictOn = (origin: string) => ({ origin, isScam: origin === SCAM_ORIGIN });

/**
 * Confirms the origin of a site's message. The real service learns the origin from the browser, through
 * a frame in the site's page. This one believes its caller.
 */
export const verifyService: Service = {
  name: 'verify',
  handle({ path, query, world }) {
    if (path === '/v3/public-key') {
      return { publicKey: publicKey.export({ format: 'jwk' }), expiresAt: secondsFromNow(86_400) };
    }
    if (path === '/v3/attestation') {
      const { id, decryptedId = '', origin = '' } = Object.fromEntries(query);
      world.attestedOrigins.set(decryptedId, origin);
      const claims = { id, ...verdictOn(origin), isVerified: true, exp: secondsFromNow(900) };
      return { attestation: signedToken(claims) };
    }
    const origin = world.attestedOrigins.get(path.replace('/attestation/', ''));
    return origin && verdictOn(origin);
  },
};
