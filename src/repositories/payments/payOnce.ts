import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { translate } from '@/translations/translate';

/** The state of a signed transaction according to the network. */
export type PaymentStatus<Receipt> =
  | { is: 'accepted'; receipt: Receipt }
  /** The transaction can never be executed: it has expired, or another one has used its nonce or outputs. */
  | { is: 'void' }
  /** The transaction is unknown, and could still be executed. */
  | { is: 'open' };

/** A signed transaction that can be broadcast and looked up. Each family of chains implements its own. */
export interface SignedPayment<Receipt> {
  /** The transaction's id, if a screen can follow the transaction's status by it. */
  id?: string;
  /**
   * Broadcasts the transaction, with the same bytes at every call.
   *
   * @throws UnconfirmedError if the outcome is unknown. Any other error is a refusal.
   */
  broadcast(): Promise<Receipt>;
  lookUp(): Promise<PaymentStatus<Receipt>>;
}

/**
 * The values by which two presses of the confirming button mean the same payment: network, payer, kind,
 * recipient, amount and memo. Values that change from one attempt to the next, such as fee, nonce, quote or
 * expiration, must not be among them.
 */
export type PaymentIdentity = readonly unknown[];

/**
 * An earlier payment has turned out to be successful. This press made no payment, because the user may not
 * want a second one. The next press makes one.
 */
export class PaidEarlierError extends Error {
  override name = 'PaidEarlierError';
  override message = 'An earlier attempt at this payment has gone through. No second one was made.';

  /** The receipt is present only if this press has repeated that payment, and its outcome was unknown. */
  constructor(readonly receipt?: unknown) {
    super();
  }
}

/**
 * Handles the error of a payment that a site has requested. A site that repeats a request means the payment
 * whose outcome it never received. If that payment has succeeded, this returns its receipt, even if the user
 * has left the request meanwhile. Any other error is thrown again.
 */
export function receiptIfPaidEarlier<Receipt>(error: unknown): Receipt {
  if (error instanceof PaidEarlierError && error.receipt) return error.receipt as Receipt;
  throw error;
}

/** A similar payment could still succeed, so this press made no payment. The next press makes one. */
export class EarlierUnconfirmedError extends UnconfirmedError {
  override name = 'EarlierUnconfirmedError';
  override message =
    'An earlier payment like this one may still go through. No second one was made.';
}

/** Returns whether the screen on which a payment was confirmed is still in front. */
type IsInFront = () => boolean;

/**
 * Signs a payment. It must call `beforeSigning` right before it reads the key or asks the user for the PIN.
 *
 * @throws the error of `beforeSigning`: the user has left the payment, and nothing may be signed
 */
export type Sign<Receipt> = (beforeSigning: () => void) => Promise<SignedPayment<Receipt>>;

/** A payment that is running, or whose outcome is unknown. */
interface UnsettledPayment {
  /** Equal for all payments that the user could mistake for each other. */
  purpose: string;
  /** Refers to the screen of the newest press for this payment. */
  isInFront: IsInFront;
  hasSigningStarted: boolean;
  running?: Promise<unknown>;
  /** The signed transaction, if its outcome is unknown. */
  unconfirmed?: SignedPayment<unknown>;
  /** Whether the user has left the screen since the outcome became unknown. */
  isLeft?: boolean;
  /**
   * Other payments with this purpose that were refused because of this one, by their keys in `unsettled`. The
   * next press for such a payment makes it, unless the user has left the screen in between.
   */
  heldBack: Set<string>;
}

// This is kept in memory only, so that nothing can be sent again by itself after a restart.
const unsettled = new Map<string, UnsettledPayment>();

const keyOf = (identity: PaymentIdentity): string =>
  JSON.stringify(identity, (_, value) => (typeof value === 'bigint' ? value.toString() : value));

/** Refers to the screen of the press that is just starting its payment. */
let isPressedScreenInFront: IsInFront | undefined;

/**
 * Starts the payment of a press. The payment is cancelled if its screen disappears before the signing
 * starts: nodes can be slow, and the user may be confirming another payment by then.
 *
 * `send` must call `payOnce` before it awaits anything, so that no other press can come between the two.
 */
export function payFromScreen<Result>(isInFront: IsInFront, send: () => Promise<Result>) {
  isPressedScreenInFront = isInFront;
  try {
    return send();
  } finally {
    isPressedScreenInFront = undefined;
  }
}

/**
 * Must be called when the user leaves a payment's screen: a later press may mean a new payment that looks
 * the same.
 */
export function noteThatUserHasLeft(): void {
  for (const entry of unsettled.values()) {
    entry.isLeft = entry.unconfirmed !== undefined;
    entry.heldBack.clear();
  }
}

/**
 * Must be called when a screen that follows the transaction shows its success, so that the next press
 * does not report it again.
 */
export function settleFollowedPayment(id: string): void {
  for (const [key, { unconfirmed, running }] of unsettled) {
    if (unconfirmed?.id === id && !running) unsettled.delete(key);
  }
}

/**
 * Makes one payment per press of the confirming button. Presses that overlap share one attempt. After an
 * unknown outcome the next press looks that transaction up and broadcasts the same bytes again. `sign` is
 * called again only if that transaction is known to be refused or void.
 *
 * A user who goes back and tries again seldom creates exactly the same payment: the memo is missing, or a
 * new price changes the amount. `purpose` is what stays the same, such as network, payer and recipient.
 * Another payment with the same purpose is made only after the user has been told of the first one.
 *
 * @throws UnconfirmedError as long as the outcome is unknown
 *
 * @throws PaidEarlierError instead of returning the receipt of a payment that the user had left or changed
 */
export function payOnce<Receipt>(
  identity: PaymentIdentity,
  sign: Sign<Receipt>,
  purpose = identity,
): Promise<Receipt> {
  const key = keyOf(identity);
  const isInFront = isPressedScreenInFront ?? (() => true);
  const earlier = unsettled.get(key);
  if (earlier?.running && !earlier.isInFront()) {
    // The user has left the screen of the running payment, and may mean a second one.
    if (!isAbandoned(earlier)) {
      return earlier.running.then(() => Promise.reject(new PaidEarlierError()));
    }
    // Even if the user returns to its screen, the earlier payment stays cancelled: its fee may differ from
    // the one that is confirmed now.
    earlier.isInFront = () => false;
    unsettled.delete(key);
  }
  const entry: UnsettledPayment = unsettled.get(key) ?? {
    purpose: keyOf(purpose),
    isInFront,
    hasSigningStarted: false,
    heldBack: new Set(),
  };
  entry.isInFront = isInFront;
  unsettled.set(key, entry);
  entry.running ??= pay(key, entry, sign).finally(() => {
    entry.running = undefined;
    if (!entry.unconfirmed && unsettled.get(key) === entry) unsettled.delete(key);
  });
  return entry.running as Promise<Receipt>;
}

async function pay<Receipt>(key: string, entry: UnsettledPayment, sign: Sign<Receipt>) {
  if (entry.unconfirmed) {
    const status = await lookUpOrRebroadcast(entry.unconfirmed as SignedPayment<Receipt>);
    if (status.is === 'open') throw new UnconfirmedError();
    entry.unconfirmed = undefined;
    if (status.is === 'accepted') {
      if (entry.isLeft) throw new PaidEarlierError(status.receipt);
      return status.receipt;
    }
    entry.isLeft = false;
  }
  entry.hasSigningStarted = false;
  await throwIfSimilarIsUnsettled(key, entry.purpose);
  const payment = await sign(() => {
    if (!entry.isInFront()) throw new UserCancelledError(translate('errors.transactionRejected'));
    entry.hasSigningStarted = true;
  });
  try {
    return await payment.broadcast();
  } catch (error) {
    if (error instanceof UnconfirmedError) entry.unconfirmed = payment;
    throw error;
  }
}

/**
 * Looks up the other payments with this purpose, and throws if one has succeeded or still could. They are
 * not broadcast again, because the press was not for them.
 */
async function throwIfSimilarIsUnsettled(key: string, purpose: string): Promise<void> {
  const others = [...unsettled].filter(
    ([otherKey, other]) => otherKey !== key && other.purpose === purpose,
  );
  let warning: Error | undefined;
  for (const [otherKey, other] of others) {
    const { running, unconfirmed, heldBack } = other;
    if (heldBack.has(key) || isAbandoned(other)) continue;
    const { is } = unconfirmed && !running ? await lookUp(unconfirmed) : OPEN;
    // If another press for that payment has started meanwhile, that press settles it.
    if (is !== 'open' && !other.running) unsettled.delete(otherKey);
    if (is === 'void') continue;
    heldBack.add(key);
    if (is === 'accepted') warning = new PaidEarlierError();
    else warning ??= new EarlierUnconfirmedError();
  }
  if (warning) throw warning;
}

/** Returns whether nothing will be signed for this payment any more. */
const isAbandoned = ({ running, hasSigningStarted, unconfirmed, isInFront }: UnsettledPayment) =>
  running && !unconfirmed && !hasSigningStarted && !isInFront();

const OPEN = { is: 'open' } as const;

const lookUp = <Receipt>(payment: SignedPayment<Receipt>) => payment.lookUp().catch(() => OPEN);

async function lookUpOrRebroadcast<Receipt>(
  payment: SignedPayment<Receipt>,
): Promise<PaymentStatus<Receipt>> {
  const status = await lookUp(payment);
  if (status.is !== 'open') return status;
  try {
    return { is: 'accepted', receipt: await payment.broadcast() };
  } catch {
    // A refusal proves nothing here, because the first broadcast may have spent the money meanwhile.
    return lookUp(payment);
  }
}
