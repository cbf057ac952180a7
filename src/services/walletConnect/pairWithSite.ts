import { ONE_MINUTE, ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { translate } from '@/translations/translate';
import { toast } from '../feedback/toast';
import { RELAY_TIMEOUT_MS } from './protocol';
import { web3wallet } from './web3wallet';

/** How long a site may take to send its proposal. */
const PROPOSAL_TIMEOUT_MS = 5 * ONE_MINUTE;

async function pair(uri: string) {
  const { pairing, expirer } = (await web3wallet.require()).core;
  const paired = await pairing.pair({ uri });
  // The URI names its own expiry, which could be a year away.
  const latest = Math.floor((Date.now() + PROPOSAL_TIMEOUT_MS) / ONE_SECOND);
  expirer.set(paired.topic, Math.min(paired.expiry, latest));
  return paired;
}

/**
 * Connects to a site, whose proposal follows as an event of WalletKit. If the connection fails, the user
 * sees an error.
 */
export async function pairWithSite(uri: string, { isEncoded = false } = {}): Promise<void> {
  try {
    const paired = pair(isEncoded ? decodeURIComponent(uri) : uri);
    // Without the timeout the scanner would stay blocked, since it waits for this function.
    if (await waitAtMost(RELAY_TIMEOUT_MS, paired)) return;
    debug.error('Pairing failed: the relay does not respond');
  } catch {
    // The error may contain the URI, and with it the key of the pairing.
    debug.error('Pairing failed');
  }
  toast.error(translate('errors.something_went_wrong'));
}
