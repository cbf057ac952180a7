import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { translate } from '@/translations/translate';

/** What the network knows of a signed transaction. */
export type PaymentStatus<Receipt> =
  | { is: 'accepted'; receipt: Receipt }
  /** It can never be executed: it has expired, or its nonce or outputs were used otherwise. */
  | { is: 'void' }
  /** It has not been seen, and could still be executed. */
  | { is: 'open' };

/** Signed bytes, and the two things that can be done with them. Each family of chains has its own. */
export interface SignedPayment<Receipt> {
  /** The transaction's id, where a screen follows it by itself. */
  id?: string;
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

  /** The receipt is absent when the earlier payment was another one, like this. */
  constructor(readonly receipt?: unknown) {
    super();
  }
}

/**
 * For the `catch` of a payment that a site has asked for. A site that asks again means the payment of
 * which it has not heard, wherever the user has been since: it gets that receipt, once.
 */
export function receiptForSite<Receipt>(error: unknown): Receipt {
  if (error instanceof PaidEarlierError && error.receipt) return error.receipt as Receipt;
  throw error;
}

/** A payment like this one could still go through, so none was made. The next press makes one. */
export class EarlierUnconfirmedError extends UnconfirmedError {
  override name = 'EarlierUnconfirmedError';
  override message =
    'An earlier payment like this one may still go through. No second one was made.';
}

/** Tells whether the screen on which a payment was confirmed is still in front. */
type IsInFront = () => boolean;

/**
 * Signs a payment. It calls `openKey` right before the key is opened, or the user is asked for it.
 *
 * @throws what `openKey` throws: the user has left the payment, and nothing may be signed
 */
export type Sign<Receipt> = (openKey: () => void) => Promise<SignedPayment<Receipt>>;

/** A payment that is running, or whose outcome is unknown. */
interface Unsettled {
  purpose: string;
  /** Of the newest press for it. */
  isInFront: IsInFront;
  isKeyOpened: boolean;
  running?: Promise<unknown>;
  unconfirmed?: SignedPayment<unknown>;
  isLeft?: boolean;
  /** The payments like it that have been held back on this visit, by their keys. */
  heldBack: Set<string>;
}

// In memory only: after a restart nothing can be sent again by itself.
const unsettled = new Map<string, Unsettled>();

const keyOf = (identity: PaymentIdentity): string =>
  JSON.stringify(identity, (_, value) => (typeof value === 'bigint' ? value.toString() : value));

/** Of the press that is just starting its payment. */
let pressed: IsInFront | undefined;

/**
 * Starts what a press sends. Its payment is cancelled when its screen has gone before its key is
 * opened: nodes can be slow, and the user may be confirming another one by then.
 *
 * `send` must come to `payOnce` before it awaits anything. So no other press can come between the two.
 */
export function payFrom<Result>(isInFront: IsInFront, send: () => Promise<Result>) {
  pressed = isInFront;
  try {
    return send();
  } finally {
    pressed = undefined;
  }
}

/** The user has left the screen: a later press may mean a new payment that looks the same. */
export function leaveUnconfirmedPayments(): void {
  for (const entry of unsettled.values()) {
    entry.isLeft = entry.unconfirmed !== undefined;
    entry.heldBack.clear();
  }
}

/** A screen has followed the transaction and shows that it went through: no press need tell of it. */
export function settleFollowedPayment(id: string): void {
  for (const [key, { unconfirmed, running }] of unsettled) {
    if (unconfirmed?.id === id && !running) unsettled.delete(key);
  }
}

/**
 * One press, one payment. Presses that overlap share one try. After an unknown outcome the next press
 * asks after that transaction and broadcasts the same bytes; `sign` is called again only when they
 * are known to be refused or void.
 *
 * A user who goes back and tries again seldom arrives at the very same payment: the memo is gone, or
 * a new price gives another amount. `purpose` is what stays, such as network, payer and recipient.
 * Another payment of the same purpose is made only after the user has been told of the first.
 *
 * @throws UnconfirmedError as long as the outcome is unknown
 * @throws PaidEarlierError in place of the receipt of a payment that the user had left or changed
 */
export function payOnce<Receipt>(
  identity: PaymentIdentity,
  sign: Sign<Receipt>,
  purpose = identity,
): Promise<Receipt> {
  const key = keyOf(identity);
  const isInFront = pressed ?? (() => true);
  const left = unsettled.get(key);
  if (left?.running && !left.isInFront()) {
    // The user may mean a second payment like the one that is on its way.
    if (!isAbandoned(left)) return left.running.then(() => Promise.reject(new PaidEarlierError()));
    // It stays cancelled, since its fee may be another than the one that is confirmed now.
    left.isInFront = () => false;
    unsettled.delete(key);
  }
  const entry: Unsettled = unsettled.get(key) ?? {
    purpose: keyOf(purpose),
    isInFront,
    isKeyOpened: false,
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

async function pay<Receipt>(key: string, entry: Unsettled, sign: Sign<Receipt>) {
  if (entry.unconfirmed) {
    const status = await settle(entry.unconfirmed as SignedPayment<Receipt>);
    if (status.is === 'open') throw new UnconfirmedError();
    entry.unconfirmed = undefined;
    if (status.is === 'accepted') {
      if (entry.isLeft) throw new PaidEarlierError(status.receipt);
      return status.receipt;
    }
    entry.isLeft = false;
  }
  entry.isKeyOpened = false;
  await checkOthers(key, entry.purpose);
  const payment = await sign(() => {
    if (!entry.isInFront()) throw new UserCancelledError(translate('errors.transactionRejected'));
    entry.isKeyOpened = true;
  });
  try {
    return await payment.broadcast();
  } catch (error) {
    if (error instanceof UnconfirmedError) entry.unconfirmed = payment;
    throw error;
  }
}

/** They are only asked after, never broadcast: the press was not for them. */
async function checkOthers(key: string, purpose: string): Promise<void> {
  const others = [...unsettled].filter(
    ([otherKey, other]) => otherKey !== key && other.purpose === purpose,
  );
  let news: Error | undefined;
  for (const [otherKey, other] of others) {
    const { running, unconfirmed, heldBack } = other;
    if (heldBack.has(key) || isAbandoned(other)) continue;
    const { is } = unconfirmed && !running ? await lookUp(unconfirmed) : open;
    // A press that has come for it meanwhile settles it itself.
    if (is !== 'open' && !other.running) unsettled.delete(otherKey);
    if (is === 'void') continue;
    heldBack.add(key);
    news = is === 'accepted' ? new PaidEarlierError() : (news ?? new EarlierUnconfirmedError());
  }
  if (news) throw news;
}

/** Nothing will be signed for it. */
const isAbandoned = ({ running, isKeyOpened, unconfirmed, isInFront }: Unsettled) =>
  running && !unconfirmed && !isKeyOpened && !isInFront();

const open = { is: 'open' } as const;

const lookUp = <Receipt>(payment: SignedPayment<Receipt>) => payment.lookUp().catch(() => open);

async function settle<Receipt>(payment: SignedPayment<Receipt>): Promise<PaymentStatus<Receipt>> {
  const status = await lookUp(payment);
  if (status.is !== 'open') return status;
  try {
    return { is: 'accepted', receipt: await payment.broadcast() };
  } catch {
    // A refusal proves nothing now: the first broadcast may have spent the money meanwhile.
    return lookUp(payment);
  }
}
