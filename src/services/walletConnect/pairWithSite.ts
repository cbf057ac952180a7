import { ONE_MINUTE, ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { translate } from '@/translations/translate';
import { toast } from '../feedback/toast';
import { RELAY_TIMEOUT } from './protocol';
import { web3wallet } from './web3wallet';

/** How long a site may take to send its proposal. */
const PROPOSAL_TIMEOUT = 5 * ONE_MINUTE;

async function pair(uri: string) {
  const { pairing, expirer } = (await web3wallet.require()).core;
  const paired = await pairing.pair({ uri });
  // The code says how long it holds, and could say a year.
  const latest = Math.floor((Date.now() + PROPOSAL_TIMEOUT) / ONE_SECOND);
  expirer.set(paired.topic, Math.min(paired.expiry, latest));
  return paired;
}

/** The site's proposal follows as an event of the kit. A failure is shown to the user. */
export async function pairWithSite(uri: string, { isEncoded = false } = {}): Promise<void> {
  try {
    const paired = pair(isEncoded ? decodeURIComponent(uri) : uri);
    // The scanner takes no other code meanwhile.
    if (await waitAtMost(RELAY_TIMEOUT, paired)) return;
    debug.error('Pairing failed: the relay does not respond');
  } catch {
    // The error may repeat the URI, which holds the pairing's key.
    debug.error('Pairing failed');
  }
  toast.error(translate('errors.something_went_wrong'));
}
