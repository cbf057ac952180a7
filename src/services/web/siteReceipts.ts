import { ONE_SECOND } from '@/lib/time';

/** A site has sent a request before it could read the receipt if the request arrives within this time after it. */
const CROSSING_MS = 3 * ONE_SECOND;

/**
 * Remembers what sites were paid for, until they know. People press the button at the site again if the wallet was closed,
 * the connection is lost or a node is slow. They do not want to pay twice.
 */
export class SiteReceipts<Receipt> {
  private readonly receipts = new Map<string, { receipt: Receipt; knownAt: number }>();

  /** Must be called when the payment has been made. `delivery` ends when the site has received the receipt. */
  async add(payment: string, receipt: Receipt, delivery: Promise<unknown>): Promise<void> {
    const entry = { receipt, knownAt: Number.POSITIVE_INFINITY };
    this.receipts.set(payment, entry);
    await delivery;
    entry.knownAt = Date.now();
  }

  /** Returns the receipt if the site did not know of the payment when it asked for the same one again. */
  find(payment: string, askedAt: number): Receipt | undefined {
    const entry = this.receipts.get(payment);
    return entry && askedAt < entry.knownAt + CROSSING_MS ? entry.receipt : undefined;
  }
}
