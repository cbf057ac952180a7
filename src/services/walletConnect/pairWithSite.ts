import { waitAtMost } from '@/lib/wait';
import { translate } from '@/translations/translate';
import { toast } from '../feedback/toast';
import { RELAY_TIMEOUT } from './protocol';
import { web3wallet } from './web3wallet';

/** The site's proposal follows as an event of the kit. A failure is shown to the user. */
export async function pairWithSite(uri: string, { isEncoded = false } = {}): Promise<void> {
  try {
    const { pairing } = (await web3wallet.require()).core;
    const paired = pairing.pair({ uri: isEncoded ? decodeURIComponent(uri) : uri });
    // The scanner takes no other code meanwhile.
    if (await waitAtMost(RELAY_TIMEOUT, paired)) return;
    debug.error('Pairing failed: the relay does not respond');
  } catch {
    // The error may repeat the URI, which holds the pairing's key.
    debug.error('Pairing failed');
  }
  toast.error(translate('errors.something_went_wrong'));
}
