import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { ONE_HOUR } from '@/lib/time';
import { translate } from '@/translations/translate';
import { acquireLock, findNonce, type Sender, senderOf } from './evmSender';
import {
  findOrRebroadcast,
  findState,
  isAlreadyKnown,
  isNonceUsed,
  MAX_LAG_MS,
  type TrackedTransaction,
} from './evmTransactionState';
import {
  EarlierUnconfirmedError,
  PaidEarlierError,
  type PaymentStatus,
  type SignedPayment,
} from './payOnce';

/**
 * Signs a payment on an EVM network or the C-Chain for `payOnce`. The receipt is the transaction's hash.
 * Values in the request are signed unchanged. The wallet's next payment waits until this one has been
 * broadcast, so the caller must broadcast it.
 *
 * A payment of the user's own has a `purpose`, which names its token and recipient. It is refused while
 * any transaction of the wallet is pending, even one from another device. A site's transaction has no
 * purpose. It may follow a pending one, or specify the nonce of the transaction that it replaces.
 *
 * If a node does not know an earlier payment any more, the wallet broadcasts that one again (see `findNonce`).
 *
 * @throws PaidEarlierError if the earlier payment was the same
 * @throws EarlierUnconfirmedError if it had the same purpose but another amount, and is still pending
 */
export async function signEvmPayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest,
  purpose?: string,
): Promise<SignedPayment<string>> {
  const sender = senderOf(wallet);
  const content = `${request.value} ${request.data}`;
  const releaseLock = await acquireLock(sender);
  try {
    let isNonceFromSite = true;
    /** `signTransaction` calls this function only if the request has no nonce. */
    const chooseNonce = async () => {
      isNonceFromSite = false;
      const { nonce, isPending } = await findNonce(wallet, sender);
      if (purpose) {
        await throwIfRebroadcast(wallet, sender, purpose, content);
        if (isPending) throw new Error(translate('evm.nonceTaken'));
      }
      return nonce;
    };
    const signed = await wallet.signTransaction(request, chooseNonce);
    const transaction = { ...signed, isNonceFromSite, purpose, content };
    return new EvmPayment(wallet, sender, transaction, releaseLock);
  } catch (error) {
    releaseLock();
    throw error;
  }
}

/**
 * Tells the user of an earlier payment with the same purpose that was broadcast again. A user who sees that
 * a payment has not arrived repeats it, and could otherwise pay twice.
 */
async function throwIfRebroadcast(
  wallet: EvmWallet,
  sender: Sender,
  purpose: string,
  content: string,
) {
  for (const earlier of sender.accepted.values()) {
    const { rebroadcastAt = 0 } = earlier;
    // After an hour the user means a new payment, and would take the error for a report about that one.
    if (earlier.purpose !== purpose || Date.now() - rebroadcastAt > ONE_HOUR) continue;
    const isSame = earlier.content === content;
    // If the amounts differ, this can be the same payment, converted at a new price, or a further one. So the
    // earlier payment is reported only while it is pending, and never as paid.
    if (!isSame && (await findState(wallet.node, earlier)) !== 'pending') continue;
    const { is } = await new EvmPayment(wallet, sender, earlier).lookUp();
    if (is !== 'accepted') continue;
    earlier.rebroadcastAt = undefined;
    throw isSame ? new PaidEarlierError() : new EarlierUnconfirmedError();
  }
}

class EvmPayment implements SignedPayment<string> {
  /** The time at which a node first reported that the nonce is used. */
  private nonceUsedSince?: number;
  /** The earlier accepted transaction with this nonce, which this one replaces. */
  private readonly replaced?: TrackedTransaction;

  constructor(
    private readonly wallet: EvmWallet,
    private readonly sender: Sender,
    private readonly transaction: TrackedTransaction,
    /** Releases the lock of `signEvmPayment`, which is held until the end of the first broadcast. */
    private releaseLock?: () => void,
  ) {
    this.replaced = sender.accepted.get(transaction.nonce);
  }

  async broadcast(): Promise<string> {
    const isRetry = !this.releaseLock;
    const releaseLock = this.releaseLock ?? (await acquireLock(this.sender));
    this.releaseLock = undefined;
    try {
      const { newerCompetitor } = this;
      if (isRetry && newerCompetitor) {
        // The competitor was reported as sent, so this transaction must not take its place.
        const state = await findOrRebroadcast(this.wallet.node, newerCompetitor);
        if (state !== 'refused') throw new UnconfirmedError();
      }
      await this.submit();
      return this.rememberAccepted();
    } finally {
      releaseLock();
    }
  }

  /** Resolves only if a node has accepted the transaction. */
  private async submit(): Promise<void> {
    const { hash, raw } = this.transaction;
    try {
      if ((await this.wallet.node.request('eth_sendRawTransaction', raw)) === hash) return;
    } catch (error) {
      if (!(error instanceof EvmRefusalError)) throw new UnconfirmedError({ cause: error });
      // If a provider forwards a request twice, it reports the refusal of the second copy.
      if (isAlreadyKnown(error)) return;
      if (!isNonceUsed(error)) throw error;
      const { is } = await this.lookUp().catch(() => ({ is: 'open' }));
      if (is === 'accepted') return;
      throw is === 'void' ? error : new UnconfirmedError({ cause: error });
    }
    throw new UnconfirmedError({
      cause: new Error('The node returned the hash of another transaction'),
    });
  }

  private rememberAccepted(): string {
    const { nonce, hash } = this.transaction;
    this.sender.accepted.set(nonce, this.transaction);
    return hash;
  }

  /**
   * Another transaction that was accepted with this nonce. The objects are compared and not the hashes:
   * if two sites request the same payment, and the first site's transaction never arrives, the second site's
   * transaction gets the same nonce and so the same hash. That one payment must not count for both sites.
   */
  private get competitor(): TrackedTransaction | undefined {
    const accepted = this.sender.accepted.get(this.transaction.nonce);
    return accepted === this.transaction ? undefined : accepted;
  }

  /** The competitor, if it was accepted only after this transaction had been signed. */
  private get newerCompetitor(): TrackedTransaction | undefined {
    return this.competitor === this.replaced ? undefined : this.competitor;
  }

  async lookUp(): Promise<PaymentStatus<string>> {
    const { competitor, newerCompetitor } = this;
    const { hash, nonce } = this.transaction;
    const { node, address } = this.wallet;
    const readReceipt = (txHash: string) =>
      node.request<{ status?: string } | null>('eth_getTransactionReceipt', txHash);
    // The count is read first, so that a transaction that is mined between the requests does not look
    // replaced.
    const minedCount = await node.getTransactionCount(address, 'latest');
    const [state, receipt, competitorReceipt] = await Promise.all([
      findState(node, this.transaction),
      readReceipt(hash),
      competitor && readReceipt(competitor.hash),
    ]);
    const hasReverted = receipt?.status === '0x0';
    if (hasReverted || competitorReceipt) return { is: 'void' };
    if (receipt || (state && !newerCompetitor)) {
      return { is: 'accepted', receipt: this.rememberAccepted() };
    }
    const isNonceUnused = minedCount <= nonce;
    if (isNonceUnused) return { is: 'open' };
    this.nonceUsedSince ??= Date.now();
    return { is: Date.now() - this.nonceUsedSince > MAX_LAG_MS ? 'void' : 'open' };
  }
}
