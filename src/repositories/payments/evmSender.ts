import { UnconfirmedError } from '@libs/chain-api/rpcError';
import type { EvmNode } from '@libs/evm/evmNode';
import { ONE_HOUR, ONE_MINUTE } from '@/lib/time';
import { translate } from '@/translations/translate';
import {
  EarlierUnconfirmedError,
  PaidEarlierError,
  type PaymentStatus,
  type SignedPayment,
} from './payOnce';

// Payments on an EVM chain and exports from the C-Chain take their nonces here. The chain executes only one
// transaction with each nonce. So a payment cannot be made twice if each attempt at it has the same nonce, and
// a payment that was reported as sent cannot be lost if no other transaction gets its nonce.

/** An address on one chain. */
export interface EvmAccount {
  node: EvmNode;
  address: string;
}

/** A signed transaction that uses a nonce of the account. */
export interface NonceTransaction {
  /** The hash or id, which is the receipt of the payment. */
  readonly id: string;
  /** Rejects if it is not certain that the transaction was accepted. */
  broadcast(): Promise<unknown>;
  /** Returns undefined if the node does not know the transaction. */
  findState(): Promise<'executed' | 'reverted' | 'pending' | undefined>;
  /** Whether a pending transaction is not sent yet. This is so for an export, which an import has to follow. */
  isSentOnlyWhenExecuted?: boolean;
}

export interface NonceOptions {
  /** The attempts that `payOnce` has passed to `sign`. The new transaction takes their nonce. */
  open: readonly SignedPayment<string>[];
  /** Equal for two transactions that could be meant as one. */
  purpose?: string;
  /** A site's transaction may follow a pending one. Any other is refused while a transaction of the account is pending. */
  isFromSite?: boolean;
  /**
   * The recipient or site, for the message that the network has lost the transaction. An export has none: it is
   * reported as sent only when it was executed, and so cannot be lost.
   */
  payee?: string;
  /** The nonce that a site has requested, perhaps to replace an earlier transaction of its own. */
  requestedNonce?: bigint;
}

/**
 * The network has lost an earlier transaction that was reported as sent. This press made none. The message is
 * for the user.
 */
export class EarlierLostError extends Error {
  override name = 'EarlierLostError';
}

/** An account with the transactions that were signed for it since the app was started. */
interface Sender extends EvmAccount {
  /** Resolves when the transaction that holds the lock has been broadcast or has failed. */
  lock: Promise<void>;
  transactions: NoncePayment[];
}

/** The senders outlive the wallet objects, which are created at every switch of account or network. */
const senders = new Map<string, Sender>();

function senderOf({ node, address }: EvmAccount): Sender {
  const key = `${node.chainId} ${address}`;
  const sender = senders.get(key) ?? { node, address, lock: Promise.resolve(), transactions: [] };
  senders.set(key, sender);
  return sender;
}

/** Broadcasts a transaction again that was reported as sent, because the network may have lost it. */
export async function broadcastAgain(hash: unknown): Promise<void> {
  const transactions = [...senders.values()].flatMap((sender) => sender.transactions);
  const sent = transactions.find(({ id, isExpected }) => id === hash && isExpected);
  // Nodes refuse a copy of one that they know.
  await sent?.transaction.broadcast().catch(() => {});
}

/**
 * Waits until no other transaction of the sender is between the choice of its nonce and its broadcast. Returns
 * the function that lets the next one start.
 */
async function acquireLock(sender: Sender): Promise<() => void> {
  const previous = sender.lock;
  let releaseLock = () => {};
  sender.lock = new Promise((resolve) => {
    releaseLock = resolve;
  });
  await previous;
  return releaseLock;
}

/**
 * Chooses a nonce, and signs a transaction with it for `payOnce`. The account's next transaction waits until
 * this one has been broadcast, so the caller must broadcast it.
 *
 * Use it inside the `sign` function of `payOnce`:
 *
 *     signWithNonce(wallet.evm, { open, purpose }, async (nonce) => transactionWith(nonce))
 *
 * @throws if no transaction may be signed now. The message is for the user.
 */
export async function signWithNonce(
  account: EvmAccount,
  options: NonceOptions,
  sign: (nonce: number) => Promise<NonceTransaction>,
): Promise<SignedPayment<string>> {
  const sender = senderOf(account);
  const releaseLock = await acquireLock(sender);
  try {
    // Nothing runs beside this, because its error tells the user about an earlier payment.
    const nonce = await chooseNonce(sender, options);
    const payment = new NoncePayment(sender, nonce, await sign(nonce), options, releaseLock);
    sender.transactions.push(payment);
    return payment;
  } catch (error) {
    releaseLock();
    throw error;
  }
}

/**
 * Returns the nonce for a transaction that a site broadcasts itself.
 *
 * @throws if the site has requested one that would replace another payment, or that leaves a gap. Such a transaction
 * could be executed after the user has paid again.
 */
export const chooseNonceForSite = (account: EvmAccount, requestedNonce?: bigint): Promise<number> =>
  chooseNonce(senderOf(account), { open: [], isFromSite: true, requestedNonce });

async function chooseNonce(sender: Sender, options: NonceOptions): Promise<number> {
  const { open, isFromSite, requestedNonce } = options;
  const state = await readState(sender, options);
  throwIfRepeated(sender, options, state);
  const attempt = open.find((payment) => payment instanceof NoncePayment);
  // The nonce is used, perhaps by this very attempt, which the node does not know yet.
  if (attempt && state.nextNonce > attempt.nonce) throw new UnconfirmedError();
  if (requestedNonce !== undefined) {
    checkRequestedNonce(sender, options, state);
    return Number(requestedNonce);
  }
  if (attempt) return attempt.nonce;
  if (!isFromSite && state.isPending) throw pendingError(sender, options, state);
  return state.nextNonce;
}

interface SenderState {
  minedCount: number;
  nextNonce: number;
  isPending: boolean;
}

/**
 * A provider has many nodes. Some lag by blocks, some do not count pending transactions, and any may drop a
 * transaction that it has accepted. So the next nonce is the first one after all transactions that the node counts,
 * and after those that the user expects to be executed.
 *
 * If the node has lost one of these, it is broadcast again, and the user is told by an error (see `handleLost`).
 */
async function readState(sender: Sender, options: NonceOptions): Promise<SenderState> {
  const { node, address, transactions } = sender;
  const [minedCount, countWithPending] = await Promise.all([
    node.getTransactionCount(address, 'latest'),
    node.getTransactionCount(address, 'pending'),
  ]);
  let nextNonce = Math.max(minedCount, countWithPending);
  let isPending = countWithPending > minedCount;
  for (const earlier of [...transactions].sort((a, b) => a.nonce - b.nonce)) {
    if (earlier.nonce < nextNonce) continue;
    // All attempts with this nonce have failed. What follows them cannot be executed before the nonce is used.
    if (earlier.nonce > nextNonce && transactions.some(({ nonce }) => nonce === nextNonce)) break;
    const state = await earlier.transaction.findState();
    if (!state && !earlier.isExpected) continue;
    if (!state) await handleLost(earlier, options);
    isPending ||= !state || state === 'pending';
    nextNonce = earlier.nonce + 1;
  }
  return { minedCount, nextNonce, isPending };
}

/** A user or site that repeats a payment because it was missing does not want a second one. */
function throwIfRepeated(
  { transactions }: Sender,
  { purpose }: NonceOptions,
  { minedCount }: SenderState,
): void {
  const missed = transactions.find(
    ({ isReportedLost, isExpected, options }) =>
      isReportedLost && isExpected && options.purpose === purpose,
  );
  if (!missed) return;
  missed.isReportedLost = false;
  throw missed.nonce < minedCount
    ? new PaidEarlierError(missed.signedAt)
    : new EarlierUnconfirmedError();
}

/** A site may replace only its own transaction. One that this run does not know can be a payment of the user. */
function checkRequestedNonce(
  { transactions }: Sender,
  { payee, requestedNonce = 0n }: NonceOptions,
  { minedCount, nextNonce }: SenderState,
): void {
  // Nodes would accept the transaction, but it could not be executed yet. The site could say that it was not
  // paid, and be paid twice.
  if (requestedNonce > nextNonce) {
    throw new Error(translate('signingRequest.unreadable', { field: 'nonce' }));
  }
  const rivals = transactions.filter(({ nonce }) => nonce === Number(requestedNonce));
  const isReplaceable =
    rivals.some(({ options }) => options.payee === payee) &&
    rivals.every(({ options, isExpected }) => options.payee === payee || !isExpected);
  if (requestedNonce < minedCount || (requestedNonce < nextNonce && !isReplaceable)) {
    throw new Error(translate('evm.nonceTaken'));
  }
}

/**
 * A user who does not see a payment in the history yet may repeat it. After a restart the wallet does not know
 * what is pending, so it could be this very payment.
 */
function pendingError(
  { transactions }: Sender,
  { purpose }: NonceOptions,
  { minedCount }: SenderState,
): Error {
  const waiting = transactions.filter(({ isExpected, nonce }) => isExpected && nonce >= minedCount);
  const isOther = waiting.length > 0 && !waiting.some(({ options }) => options.purpose === purpose);
  return isOther ? new Error(translate('evm.nonceTaken')) : new EarlierUnconfirmedError();
}

/**
 * The age at which a lost transaction is given up if nodes refuse it, because the fee has gone up. It must be longer
 * than a transaction usually waits for its block: some providers do not know a pending one, and refuse its copy.
 */
const MAX_REFUSED_MS = 10 * ONE_MINUTE;

/**
 * Handles a transaction that was reported as sent, but that the node does not know. It is broadcast again, and
 * the user learns of it: a user who sees that a payment has not arrived repeats it, and could pay twice.
 *
 * If nodes still refuse it after some minutes, the next transaction takes its nonce, so that it can never be
 * executed. Otherwise the user could not pay anybody. After an hour it is not broadcast again, because the user
 * does not expect it any more, and may have paid in another way.
 */
async function handleLost(
  lost: NoncePayment,
  { purpose, isFromSite }: NonceOptions,
): Promise<void> {
  const { transaction, options } = lost;
  const { payee = '' } = options;
  const age = Date.now() - lost.signedAt;
  const isAccepted = age < ONE_HOUR && (await isFulfilled(transaction.broadcast()));
  const isKnown = await transaction.findState().then(Boolean, (error) => {
    if (!isAccepted) throw error;
    // The user must learn of the broadcast, even if this request fails.
    return false;
  });
  if (age > MAX_REFUSED_MS && !isAccepted && !isKnown) {
    lost.isExpected = false;
    throw new EarlierLostError(translate('send.earlierLost.givenUp', { payee }));
  }
  // Even if nodes have accepted it again, it can wait for hours, because fees have gone up.
  if (options.purpose === purpose) throw new EarlierUnconfirmedError();
  // A site can request several transactions within seconds, while nodes do not show the first one, but refuse its copy.
  if (isFromSite && options.isFromSite && !isAccepted) return;
  lost.isReportedLost = true;
  throw new EarlierLostError(translate('send.earlierLost.sentAgain', { payee }));
}

const isFulfilled = (promise: Promise<unknown>): Promise<boolean> =>
  promise.then(
    () => true,
    () => false,
  );

class NoncePayment implements SignedPayment<string> {
  readonly isExclusive = true;
  readonly signedAt = Date.now();
  readonly id: string;
  /** Whether the user was told that the transaction is sent, and so expects it to be executed. */
  isExpected = false;
  /**
   * Whether the user was told at another payment that the network does not know this one. It can still be made: nodes may
   * have accepted it again, or only hide that it is pending.
   */
  isReportedLost = false;

  constructor(
    private readonly sender: Sender,
    readonly nonce: number,
    readonly transaction: NonceTransaction,
    readonly options: NonceOptions,
    /** Releases the lock of `signWithNonce`. */
    private readonly releaseLock: () => void,
  ) {
    this.id = transaction.id;
  }

  async broadcast(): Promise<string> {
    try {
      await this.transaction.broadcast();
      return this.reportSent();
    } finally {
      this.releaseLock();
    }
  }

  async lookUp(): Promise<PaymentStatus<string>> {
    const status = await this.findStatus();
    if (status) return status;
    const { node, address } = this.sender;
    if ((await node.getSettledCount(address)) <= this.nonce) return { is: 'open' };
    // The transaction itself may have used the nonce since the first look-up.
    return (await this.findStatus()) ?? { is: 'void' };
  }

  /** Returns undefined if no node knows who has used the nonce. */
  private async findStatus(): Promise<PaymentStatus<string> | undefined> {
    const { rivals, transaction } = this;
    const rival = rivals.find(({ isExpected }) => isExpected);
    // If two sites request the same payment, the signed bytes can be the same too. They are executed only once,
    // and must not count for both sites.
    if (rival?.id === this.id) return { is: 'void' };
    const state = await transaction.findState();
    if (state === 'reverted') return { is: 'void' };
    const isSent = state === 'pending' && !transaction.isSentOnlyWhenExecuted && !rival;
    if (state === 'executed' || isSent) return { is: 'accepted', receipt: this.reportSent() };
    // An attempt with the same bytes is this very transaction, which may have been mined since the look-up above.
    const others = rivals.filter(({ id }) => id !== this.id);
    const rivalStates = await Promise.all(others.map((other) => other.transaction.findState()));
    const isExcluded = rivalStates.some((found) => found === 'executed' || found === 'reverted');
    return isExcluded ? { is: 'void' } : undefined;
  }

  private reportSent(): string {
    for (const rival of this.rivals) rival.isExpected = false;
    this.isExpected = true;
    return this.id;
  }

  /** The other transactions with this nonce. The chain executes only one of them. */
  private get rivals(): NoncePayment[] {
    const { transactions } = this.sender;
    return transactions.filter((other) => other !== this && other.nonce === this.nonce);
  }
}
