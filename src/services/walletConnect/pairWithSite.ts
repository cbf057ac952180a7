import { getErrorMessage } from '@/lib/errors';
import { translate } from '@/translations/translate';
import { toast } from '../feedback/toast';
import { web3wallet } from './web3wallet';

/** The site's proposal follows as an event of the kit. A failure is shown to the user. */
export async function pairWithSite(uri: string): Promise<void> {
  try {
    if (!web3wallet.instance) throw new Error('The kit has not started');
    await web3wallet.instance.core.pairing.pair({ uri });
  } catch (error) {
    debug.error('Pairing failed', getErrorMessage(error));
    toast.error(translate('errors.something_went_wrong'));
  }
}
