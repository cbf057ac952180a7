import { getErrorMessage } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';

/** Nothing else is quoted: a lying service could ask for the recovery phrase in the wallet's own dialog. */
const STORAGE_IS_FULL = /insufficient ram; (needs \d{1,19} bytes has \d{1,19} bytes)/;

/**
 * Throws the error of a failed transaction. If the account has no RAM left, it first offers to buy more.
 */
export function handleTransactError(error: unknown): never {
  const text = getErrorMessage(error);
  const [, details] = STORAGE_IS_FULL.exec(text) ?? [];
  if (details) offerStorage(details);
  // The error keeps its class, because an unconfirmed payment is not a failed one.
  throw error instanceof Error ? error : new Error(text);
}

function offerStorage(details: string): void {
  const { NORVIX_RESOURCES_STORAGE_URL: shopUrl } = appService.constants;
  const closeOnOverlayClick = true;
  confirmAlert(
    translate('titles.insufficientBlockchainStorage'),
    details,
    [
      { text: translate('cancel'), style: EConfirmButtonStyle.cancel },
      { text: translate('buttons.buyMore'), onPress: () => shopUrl && openUrl(shopUrl) },
    ],
    closeOnOverlayClick,
  );
}
