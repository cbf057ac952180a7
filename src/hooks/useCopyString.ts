import { copyString } from '@/lib/copyString';
import { EErrorCodes, ERROR_MESSAGES } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';

const shortToast = { duration: 2000 };

const copier = {
  async copyString(text: string): Promise<void> {
    if (await copyString(text)) toast.success(translate('successfullyCopied'), shortToast);
    else toast.error(translate(ERROR_MESSAGES[EErrorCodes.SomethingWentWrong]));
  },
};

/** Copies a string to the clipboard and confirms it in a toast. */
export const useCopyString = () => copier;
