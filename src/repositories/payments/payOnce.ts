import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { ONE_HOUR, ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { noteRunningPayment } from '@/services/feedback/paymentOutcome';
import { wantsAnother } from '@/services/web/siteReceipts';
import { translate } from '@/translations/translate';
import { findUnsettledOfOtherRun, forget, noteSettled, noteUnsettled } from './unsettledPayments';

/** The state of a signed transaction according to the network. */
export type PaymentStatus<Receipt> =
  | { is: 'accepted'; receipt: Receipt }
  /** The transaction can never be executed: it has expired, or another one has used its nonce or outputs. */
  | { is: 'void' }
  /**
   * The network has refused the transaction and does not know it. It could still arrive, because the network may
   * have refused only a copy of a request that it is working on. So the next press broadcasts the same bytes.
   * They may be wrong, though. If the user leaves the screen or changes the payment, another one may be signed.
   */
  | { is: 'refused' }
  /** The transaction could still be executed. */
  | { is: 'open' };

/** A signed transaction that can be broadcast and looked up. Each family of chains implements its own. */
export interface SignedPayment<Receipt> {
  /** The transaction's id, if a screen can follow the transaction's status by it. */
  id?: string;
  /**
   * Whether the chain executes at most one of the payments with this purpose, because each new one excludes
   * those that are still open. Payments that are not exclusive are repeated with the same bytes.
   */
  isExclusive?: boolean;
  /**
   * Broadcasts the transaction, with the same bytes at every call. No error proves that it was not executed,
   * because a request can be delivered twice, and only the refusal of the second copy may arrive. `lookUp`
   * decides what the user is told.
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

  constructor(
    /** When the earlier payment was made, because the user may have paid the same before. */
    readonly madeAt?: number,
    /** The receipt is present only if this press has repeated that payment, and its outcome was unknown. */
    readonly receipt?: unknown,
    /** Names the earlier payment, because the user may have paid the same recipient another amount shortly before. */
    readonly summary?: string,
  ) {
    super();
  }
}

/**
 * Handles the error of a payment that a site has requested. A site that repeats a request within the hour means the
 * payment whose outcome it never received. If that payment has succeeded, this returns its receipt, even if the user
 * has left the request meanwhile. Any other error is thrown again.
 */
export function receiptIfPaidEarlier<Receipt>(error: unknown): Receipt {
  if (!(error instanceof PaidEarlierError) || !error.receipt) throw error;
  const { madeAt = Date.now(), receipt } = error;
  // Some sites ask for the same transaction every day.
  if (Date.now() - madeAt > ONE_HOUR) throw error;
  return receipt as Receipt;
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
 * `open` contains the earlier payments with the same purpose that could still be executed, even those that
 * were refused. If payments are exclusive, the new one must exclude each of them.
 *
 * @throws the error of `beforeSigning`: the user has left the payment, and nothing may be signed
 */
export type Sign<Receipt> = (
  beforeSigning: () => void,
  open: readonly SignedPayment<Receipt>[],
) => Promise<SignedPayment<Receipt>>;

/** A press whose payment is running. */
interface Press {
  /** Equal for all presses that mean the same payment. */
  key: string;
  /** Equal for all payments that the user could mistake for each other. */
  purpose: string;
  startedAt: number;
  /** Names the payment for the user: "5 NVX to alice". */
  summary?: string;
  /** Whether the user has started the payment in the wallet, and no site has requested it. */
  isOwn: boolean;
  /**
   * Whether the next run of the app has to know of the payment. It recognises a request that a site repeats unchanged by
   * other means.
   */
  isSaved: boolean;
  /** Refers to the screen of the newest press for this payment. */
  isInFront: IsInFront;
  /** Whether a key may have been read or a transaction broadcast, so that the press cannot be cancelled. */
  hasStarted: boolean;
  result?: Promise<unknown>;
}

/** A transaction that was broadcast without a success. */
interface Attempt<Receipt = unknown>
  extends Pick<Press, 'key' | 'purpose' | 'startedAt' | 'summary' | 'isOwn'> {
  payment: SignedPayment<Receipt>;
  /** Whether the user has left the screen since. */
  isLeft?: boolean;
  /** Whether the user knows that it is open, and can make another payment with the next press. */
  isWarned?: boolean;
}

const running = new Set<Press>();

// A browser can keep a page that the user has left, and run it again when he returns with Back. By then he may have paid
// elsewhere. So presses that have signed nothing yet are cancelled.
globalThis.addEventListener?.('pagehide', () => {
  for (const press of running) if (!press.hasStarted) running.delete(press);
});

// The attempts are kept in memory only, so that nothing can be sent again by itself after a restart.
const attempts = new Set<Attempt>();

const keyOf = (identity: PaymentIdentity): string =>
  JSON.stringify(identity, (_, value) => (typeof value === 'bigint' ? value.toString() : value));

/** The screen of the press that is just starting its payment. `payOnce` takes it. */
let pressedScreen: Pick<Press, 'isInFront' | 'summary'> | undefined;

/**
 * Starts the payment of a press. The payment is cancelled if its screen disappears before the signing
 * starts: nodes can be slow, and the user may be confirming another payment by then.
 *
 * `send` must call `payOnce` before it awaits anything, so that no other press can come between the two. A payment that
 * needs no screen must call `payWithoutScreen` instead.
 */
export function payFromScreen<Result>(
  isInFront: IsInFront,
  send: () => Promise<Result>,
  summary?: string,
) {
  pressedScreen = { isInFront, summary };
  try {
    const result = send();
    // Nobody handles this rejection. So it fails every test that makes such a payment, and changes nothing for users.
    if (pressedScreen) {
      Promise.reject(new Error('`send` must call `payOnce` before its first `await`'));
    }
    return result;
  } finally {
    pressedScreen = undefined;
  }
}

/**
 * Must be called by a press that does not start a payment, or only the import of a move: the user has confirmed that with
 * the export, and it is never cancelled.
 */
export function payWithoutScreen(): void {
  pressedScreen = undefined;
}

/**
 * Must be called when the user leaves a payment's screen: a later press may mean a new payment that looks
 * the same.
 */
export function noteThatUserHasLeft(): void {
  for (const attempt of attempts) {
    // The press that has broadcast this attempt still waits for its outcome, and reports it as its own.
    if ([...running].some(({ key, hasStarted }) => hasStarted && key === attempt.key)) continue;
    attempt.isLeft = true;
    // Each request of a site is a new visit, and also the second press that the warning asks for.
    if (attempt.isOwn) attempt.isWarned = false;
  }
}

/**
 * Must be called when a screen that follows the transaction shows its success, so that the next press
 * does not report it again.
 */
export function settleFollowedPayment(id: string): void {
  for (const attempt of attempts) if (attempt.payment.id === id) forgetPaid(attempt);
}

/**
 * Makes one payment per press of the confirming button. Presses that overlap share one attempt.
 *
 * Whatever was broadcast earlier for the same purpose is looked up before anything new is signed. If it could
 * still be executed, the new transaction excludes it. Where a chain has no means for that, this press
 * broadcasts the same bytes again.
 *
 * A user who goes back and tries again seldom creates exactly the same payment: the memo is missing, or a
 * new price changes the amount. `purpose` is what stays the same, such as network, payer and recipient.
 * A changed payment that cannot exclude the first one is made only after the user has been told of that one.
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
  const isOwn = pressedScreen !== undefined;
  const press: Press = {
    key,
    purpose: keyOf(purpose),
    startedAt: Date.now(),
    isOwn,
    isSaved: isOwn || keyOf(purpose) !== key,
    isInFront: pressedScreen?.isInFront ?? (() => true),
    summary: pressedScreen?.summary,
    hasStarted: false,
  };
  pressedScreen = undefined;
  for (const other of running) {
    if (other.purpose !== press.purpose) continue;
    const isAbandoned = !other.hasStarted && !other.isInFront();
    if (!isAbandoned) return join(press, other) as Promise<Receipt>;
    // Even if the user returns to its screen, the other payment stays cancelled: its fee may differ from the
    // one that is confirmed now.
    running.delete(other);
  }
  running.add(press);
  const result = pay(press, sign).finally(() => running.delete(press));
  press.result = result;
  return result;
}

/** Returns the result of the running payment if the press means the same one. */
async function join(press: Press, other: Press): Promise<unknown> {
  if (other.key !== press.key) throw new EarlierUnconfirmedError();
  if (other.isInFront()) {
    other.isInFront = press.isInFront;
    return other.result;
  }
  // The user has left the screen of the running payment, and may mean a second one.
  await other.result;
  throw new PaidEarlierError(other.startedAt, undefined, other.summary);
}

async function pay<Receipt>(press: Press, sign: Sign<Receipt>): Promise<Receipt> {
  const earlier = await lookUpAttempts<Receipt>(press);
  if (earlier.paid) return earlier.paid.receipt;
  const unsettled = press.isSaved ? await findUnsettledOfOtherRun(press.purpose) : undefined;
  if (unsettled?.hasOutcome && !press.isOwn) {
    // The shop may know that its last order was paid, and its user would have to repeat an order that is refused. The
    // question comes back until an order is paid, because the phone can end the app before the user has answered.
    if (!(await wantsAnother())) throw new EarlierUnconfirmedError();
  } else if (unsettled) {
    await forget(press.purpose);
    throw new EarlierUnconfirmedError();
  }
  /** An error of this press is no failure of the payment as long as an attempt at it may still succeed. */
  const errorToTell = (error: unknown, open: readonly Attempt[]) => {
    const isUnknown = open.some(({ key, payment }) => key === press.key || payment.isExclusive);
    return isUnknown ? asUnconfirmed(error) : error;
  };
  const attempt = await startAttempt(press, sign, earlier).catch((error) => {
    throw errorToTell(error, earlier.open);
  });
  const { payment, isLeft } = attempt;
  if (press.isOwn && press.result) noteRunningPayment(press.result);
  if (press.isSaved) await waitAtMost(ONE_SECOND, noteUnsettled(press.purpose, press.startedAt));
  return payment.broadcast().then(
    (receipt) => {
      forgetPaid(attempt, earlier.open);
      if (isLeft) throw new PaidEarlierError(attempt.startedAt, receipt, attempt.summary);
      return receipt;
    },
    async (error) => {
      attempts.add(attempt);
      const { paid, open } = await lookUpAttempts<Receipt>(press);
      if (paid) return paid.receipt;
      if (press.isSaved) settle(press.purpose, open);
      throw errorToTell(error, open);
    },
  );
}

const cancelledError = () => new UserCancelledError(translate('errors.transactionRejected'));

const asUnconfirmed = (error: unknown) =>
  error instanceof UnconfirmedError || error instanceof PaidEarlierError
    ? error
    : new UnconfirmedError({ cause: error });

/** The earlier attempts that a press has looked up. */
interface EarlierAttempts<Receipt> {
  /** The attempt that has made the payment of this press. */
  paid?: { receipt: Receipt };
  open: Attempt<Receipt>[];
  /** The network has refused these, but they could still arrive. */
  refused: Attempt<Receipt>[];
}

/**
 * Looks up all attempts with the purpose of this press, and forgets those that are void.
 *
 * @throws PaidEarlierError if the user had left the payment that has been made, or has changed it since
 */
async function lookUpAttempts<Receipt>(press: Press): Promise<EarlierAttempts<Receipt>> {
  const { key, purpose } = press;
  const earlier = [...attempts].filter((attempt) => attempt.purpose === purpose);
  const lookedUp = await Promise.all(
    (earlier as Attempt<Receipt>[]).map(async (attempt) => {
      const status = await attempt.payment.lookUp().catch(() => OPEN);
      return { attempt, status };
    }),
  );
  // A newer press has replaced this one. It looks up the same attempts, and only one of the two may report them.
  if (!running.has(press)) throw cancelledError();
  const unpaid: EarlierAttempts<Receipt> = { open: [], refused: [] };
  const paid: { attempt: Attempt; receipt: Receipt }[] = [];
  for (const { attempt, status } of lookedUp) {
    // A screen that follows the transaction may have shown its success meanwhile.
    if (!attempts.has(attempt)) continue;
    if (status.is === 'accepted') paid.push({ attempt, receipt: status.receipt });
    if (status.is === 'void') attempts.delete(attempt);
    if (status.is === 'open' || status.is === 'refused') unpaid[status.is].push(attempt);
  }
  const same = paid.find(({ attempt }) => attempt.key === key);
  const reported = same ?? paid[0];
  // `PaidEarlierError` says that no second payment was made, which is false if that of this press can still be executed.
  const isOpen = unpaid.open.some((attempt) => attempt.key === key);
  if (!reported || (!same && isOpen)) return unpaid;
  forgetPaid(reported.attempt, unpaid.open);
  if (same && !same.attempt.isLeft) return { ...unpaid, paid: same };
  const { startedAt, summary } = reported.attempt;
  throw new PaidEarlierError(startedAt, same?.receipt, summary);
}

const OPEN = { is: 'open' } as const;

/** Forgets an attempt that was executed, and those that it has excluded. `open` contains others that may still be. */
function forgetPaid(paid: Attempt, open: readonly Attempt[] = []): void {
  for (const attempt of attempts) {
    const isExcluded = paid.payment.isExclusive && attempt.purpose === paid.purpose;
    if (attempt === paid || isExcluded) attempts.delete(attempt);
  }
  settle(paid.purpose, open);
}

/** Notes that no payment with this purpose is open, unless one of these is. */
function settle(purpose: string, open: readonly Attempt[]): void {
  if (!open.some((attempt) => attempts.has(attempt))) noteSettled(purpose);
}

/** Returns the attempt that this press broadcasts: an earlier one that it repeats, or a new one. */
async function startAttempt<Receipt>(
  press: Press,
  sign: Sign<Receipt>,
  { open, refused }: EarlierAttempts<Receipt>,
): Promise<Attempt<Receipt>> {
  const { key, purpose, startedAt, summary, isOwn } = press;
  const start = () => {
    if (!running.has(press) || !press.isInFront()) throw cancelledError();
    press.hasStarted = true;
  };
  const notExcluded = open.filter(({ payment }) => !payment.isExclusive);
  const repeatable = refused.filter(({ payment, isLeft }) => !payment.isExclusive && !isLeft);
  const same = [...notExcluded, ...repeatable].find((attempt) => attempt.key === key);
  if (same) {
    start();
    return same;
  }
  const unexpected = notExcluded.filter(({ isWarned }) => !isWarned);
  for (const attempt of unexpected) attempt.isWarned = true;
  if (unexpected.length > 0) throw new EarlierUnconfirmedError();
  const payment = await sign(
    start,
    [...open, ...refused].map((attempt) => attempt.payment),
  );
  return { key, purpose, startedAt, summary, isOwn, payment };
}
