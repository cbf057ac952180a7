import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import type { IWalletKit } from '@reown/walletkit';
import { ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { settings } from '@/settings/settings';

/** Long enough for mobile networks, because after a timeout a known scam looks like an unknown site. */
const VERIFY_TIMEOUT_MS = 3 * ONE_SECOND;

/**
 * Sets the URL and a timeout of the service that verifies sites. WalletKit has no options for them. Its own requests
 * would also accept cookies. Phones send these to the relay too, which could refuse each later connection.
 */
export function configureVerify(verify: IWalletKit['core']['verify']): void {
  const read = (path: string) =>
    fetchWithTimeout(settings.walletConnect.verify + path)
      .then(({ ok, text }) => (ok ? JSON.parse(text) : undefined))
      .catch(() => undefined);
  Object.assign(verify, {
    fetchPublicKey: () => read('/v3/public-key'),
    fetchAttestation: (id: string) => read(`/attestation/${id}?v2Supported=true`),
  });

  // If the service's key cannot be fetched, WalletKit waits for it forever, and so do all requests.
  // After the timeout the user sees an unknown site, and the next request tries again.
  const { resolve } = verify;
  verify.resolve = async (request) => {
    // The verdict can be undefined, so it is wrapped to distinguish it from a timeout.
    const verification = resolve(request).then((verdict) => ({ verdict }));
    const outcome = await waitAtMost(VERIFY_TIMEOUT_MS, verification);
    if (!outcome) {
      Object.assign(verify, { fetchPromise: undefined });
      throw new Error('The verify service does not respond');
    }
    const { verdict } = outcome;
    // WalletKit would treat a response without an origin like one with a wrong origin.
    if (verdict && typeof verdict.origin !== 'string' && verdict.isScam !== true) {
      throw new Error('The verify service names no origin');
    }
    return verdict;
  };
}
