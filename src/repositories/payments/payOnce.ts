import { UnconfirmedError } from '@libs/chain-api/rpcError';

/** What the network knows of a signed transaction. */
export type PaymentStatus<Receipt> =
  | { is: 'accepted'; receipt: Receipt }
  /** It can never be executed: it has expired, or its nonce or outputs were used otherwise. */
  | { is: 'void' }
  /** It has not been seen, and could still be executed. */
  | { is: 'open' };

/** Signed bytes, and the two things that can be done with them. Each family of chains has its own. */
export interface SignedPayment<Receipt> {
  /**
   * Hands the bytes to the network; the same ones at every call.
   *
   * @throws UnconfirmedError when the outcome is unknown. Any other error is a refusal.
   */
  broadcast(): Promise<Receipt>;
  lookUp(): Promise<PaymentStatus<Receipt>>;
}

/**
 * What makes two presses the same payment: network, payer, kind, recipient, amount, memo. Nothing
 * that changes from one try to the next belongs here: no fee, nonce, quote or expiration.
 */
export type PaymentIdentity = readonly unknown[];

/**
 * The press found that a payment from an earlier visit had gone through. Whether the user meant that
 * one or another like it nobody can tell, so none was made, and the next press makes one.
 */
export class PaidEarlierError extends Error {
  override name = 'PaidEarlierError';
  override message = 'An earlier attempt at this payment has gone through. No second one was made.';
}

// In memory only: after a restart nothing can be sent again by itself.
const running = new Map<string, Promise<unknown>>();
const unconfirmed = new Map<string, SignedPayment<unknown>>();
const left = new WeakSet<SignedPayment<unknown>>();

/** The user has left the screen: a later press may mean a new payment that looks the same. */
export function leaveUnconfirmedPayments(): void {
  for (const payment of unconfirmed.values()) left.add(payment);
}

/**
 * One press, one payment. Presses that overlap share one try. After an unknown outcome the next press
 * asks after that transaction and broadcasts the same bytes; `sign` is called again only when they
 * are known to be refused or void.
 *
 * @throws UnconfirmedError as long as the outcome is unknown
 * @throws PaidEarlierError in place of the receipt of a payment that the user had left
 */
export function payOnce<Receipt>(
  identity: PaymentIdentity,
  sign: () => Promise<SignedPayment<Receipt>>,
): Promise<Receipt> {
  const key = JSON.stringify(identity, (_, value) =>
    typeof value === 'bigint' ? value.toString() : value,
  );
  const attempt = running.get(key) ?? pay(key, sign).finally(() => running.delete(key));
  running.set(key, attempt);
  return attempt as Promise<Receipt>;
}

async function pay<Receipt>(key: string, sign: () => Promise<SignedPayment<Receipt>>) {
  const earlier = unconfirmed.get(key) as SignedPayment<Receipt> | undefined;
  if (earlier) {
    const status = await settle(earlier);
    if (status.is === 'open') throw new UnconfirmedError();
    unconfirmed.delete(key);
    if (status.is === 'accepted') {
      if (left.has(earlier)) throw new PaidEarlierError();
      return status.receipt;
    }
  }
  const payment = await sign();
  try {
    return await payment.broadcast();
  } catch (error) {
    if (error instanceof UnconfirmedError) unconfirmed.set(key, payment);
    throw error;
  }
}

async function settle<Receipt>(payment: SignedPayment<Receipt>): Promise<PaymentStatus<Receipt>> {
  const lookUp = () => payment.lookUp().catch(() => ({ is: 'open' }) as const);
  const status = await lookUp();
  if (status.is !== 'open') return status;
  try {
    return { is: 'accepted', receipt: await payment.broadcast() };
  } catch {
    // A refusal proves nothing now: the first broadcast may have spent the money meanwhile.
    return lookUp();
  }
}
