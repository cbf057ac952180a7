import { copyString } from '@/lib/copyString';
import { getErrorMessage } from '@/lib/errors';
import { type ShareRequest, share } from '@/platform/links/share';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';

async function shareOrCopy(request: ShareRequest): Promise<void> {
  try {
    if (await share(request)) return;
    const text = request.url ?? request.message;
    if (!text) return;
    if (!(await copyString(text))) throw new Error(translate('errors.something_went_wrong'));
    const ok = { text: translate('buttons.ok') };
    const closeOnOverlayClick = true;
    confirmAlert(translate('descriptions.sharingSupport'), '', [ok], closeOnOverlayClick);
  } catch (error) {
    toast.error(`${translate('errors.shareError')}: ${getErrorMessage(error)}`);
  }
}

const sharer = { share: (request: ShareRequest): void => void shareOrCopy(request) };

/** Shares a text or a link with another app. What cannot be shared is copied to the clipboard. */
export const useShare = () => sharer;
