import { ONE_MINUTE } from '@/lib/time';
import { translate } from '@/translations/translate';
import { askUser } from '../feedback/askUser';

const REMEMBERED_MS = 10 * ONE_MINUTE;

/**
 * Remembers what was paid for sites. People press the button at the site again if the wallet was closed, the connection
 * is lost or a node is slow. Nobody can tell such a request from an order that is wanted twice, except the user.
 */
export class SiteReceipts<Receipt> {
  private readonly entries = new Map<string, { receipt: Receipt; paidAt: number }>();

  add(payment: string, receipt: Receipt): void {
    this.entries.set(payment, { receipt, paidAt: Date.now() });
  }

  /**
   * If the user has authorised the same payment in the last minutes, asks whether to make it again. If not, returns the
   * receipt, which also serves as the response to the repeated request.
   */
  async find(payment: string): Promise<Receipt | undefined> {
    const entry = this.entries.get(payment);
    if (!entry || Date.now() - entry.paidAt > REMEMBERED_MS) return undefined;
    const wantsAnother = await askUser(
      translate('signingRequest.confirmTransaction'),
      translate('signingRequest.repeated'),
      translate('buttons.continue'),
    );
    return wantsAnother ? undefined : entry.receipt;
  }
}
