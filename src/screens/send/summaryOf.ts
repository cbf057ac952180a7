import { appService } from '@/services/appService';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import { translate } from '@/translations/translate';
import type { Recipient } from '@/types/sendRoutes';

/**
 * Inserts a word joiner, so that no line breaks between the "X-" of an address and the rest of it.
 * The name "X-Chain" may break there.
 */
const keepChainLetter = (account: string) => account.replace(/^[XC]-(?!Chain)/, '$&\u2060');

/** Names a payment: "5 NVX to alice". */
export function summaryOf(amountAsAsset: string, recipient: Recipient): string {
  const withAt = false;
  const account = formatRecipientAccountByChain(recipient, appService.wallet.chainName, withAt);
  return `${amountAsAsset} ${translate('to')} ${keepChainLetter(account)}`;
}
