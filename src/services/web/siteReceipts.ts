/** A site may send its next request a moment before the wallet knows that the receipt has been delivered. */
const DELIVERY_MS = 500;

/**
 * Remembers what sites were paid for, until they know. People press the button at the site again if the wallet was closed,
 * the connection is lost or a node is slow. They do not want to pay twice.
 */
export class SiteReceipts<Receipt> {
  private readonly entries = new Map<string, { receipt: Receipt; unknownUntil: number }>();

  /** Must be called when the payment has been made. `delivery` ends when the site has received the receipt. */
  async add(payment: string, receipt: Receipt, delivery: Promise<unknown>): Promise<void> {
    const paidAt = Date.now();
    // This is the response to a request that `find` has recognised.
    if (this.entries.get(payment)?.receipt === receipt) return;
    const entry = { receipt, unknownUntil: Number.POSITIVE_INFINITY };
    this.entries.set(payment, entry);
    await delivery;
    entry.unknownUntil = Math.min(entry.unknownUntil, Math.max(paidAt, Date.now() - DELIVERY_MS));
  }

  /** Returns the receipt if the site did not know of the payment when it asked for the same one again. */
  find(payment: string, askedAt: number): Receipt | undefined {
    const entry = this.entries.get(payment);
    if (!entry || askedAt >= entry.unknownUntil) return undefined;
    // The user is told that no second payment was made, and means another one with the next request.
    entry.unknownUntil = Math.min(entry.unknownUntil, Date.now());
    return entry.receipt;
  }
}
