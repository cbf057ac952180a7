import { appService } from '@/services/appService';
import { formatRecipientAccountByChain } from '@/services/recipients/recipientText';
import type { Recipient } from '@/types/sendRoutes';

/**
 * Inserts a word joiner, so that no line breaks between the "X-" of an address and the rest of it.
 * The name "X-Chain" may break there.
 */
const keepChainLetter = (account: string) => account.replace(/^[XC]-(?!Chain)/, '$&\u2060');

/** Returns the values of the texts that name a payment, such as "5 NVX to alice". */
export function summaryOf(amountAsAsset: string, recipient: Recipient) {
  const withAt = false;
  const name = formatRecipientAccountByChain(recipient, appService.wallet.chainName, withAt);
  return { amount: amountAsAsset, recipient: keepChainLetter(name) };
}
