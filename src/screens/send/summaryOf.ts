import { appService } from '@/services/appService';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import { translate } from '@/translations/translate';
import type { Recipient } from '@/types/sendRoutes';

/**
 * Inserts a word joiner, so that no line breaks between the "X-" of an address and the rest of it.
 * The name "X-Chain" may break there.
 */
const keepChainLetter = (account: string) => account.replace(/^[XC]-(?!Chain)/, '$&\u2060');

/** Names the recipient of a payment on the current network. */
export function nameOf(recipient: Recipient): string {
  const withAt = false;
  return keepChainLetter(
    formatRecipientAccountByChain(recipient, appService.wallet.chainName, withAt),
  );
}

/** Names a payment: "5 NVX to alice". */
export const summaryOf = (amountAsAsset: string, recipient: Recipient): string =>
  `${amountAsAsset} ${translate('to')} ${nameOf(recipient)}`;
