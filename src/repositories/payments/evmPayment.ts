import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { type EvmNode, EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet, SignedEvmTransaction } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { ONE_HOUR } from '@/lib/time';
import { translate } from '@/translations/translate';
import {
  EarlierUnconfirmedError,
  PaidEarlierError,
  type PaymentStatus,
  type SignedPayment,
} from './payOnce';

/*
 * Nonces: a provider has many nodes. Some lag by blocks, some omit pending transactions, and any may drop
 * what it has accepted. So the wallet remembers the last transaction that was accepted with each nonce, and
 * a new one gets the first nonce after all that are mined, pending or remembered. A transaction that the
 * node does not know is broadcast again first: the same bytes are never executed twice, and leave no gap.
 * The user's own payments do not queue: they are refused while any transaction is pending, even one from
 * another device. A site's may queue, or name the nonce of the transaction that they replace.
 *
 * A user who sees that a payment has not arrived pays again. By then the first one may have been broadcast
 * again, so the user is told of it before another one is made.
 */

/**
 * One of a provider's nodes may know that a nonce is used, while the next one does not yet know by which
 * transaction. The nodes differ by some blocks, not by minutes.
 */
const MAX_LAG_MS = 5 * 60_000;

interface Signed extends SignedEvmTransaction {
  /**
   * Whether a site has chosen the nonce. It can then be far ahead, and says nothing about the next nonce.
   */
  isNonceNamed: boolean;
  purpose?: string;
  /** The moved coin or token, and its amount. */
  content: string;
  /**
   * The time of the last repeated broadcast. The user may have seen before it that the payment had not
   * arrived.
   */
  rebroadcastAt?: number;
  /** The time at which a node first refused a repeated broadcast. */
  refusedSince?: number;
}

interface Sender {
  /** Resolves when the current payment has been broadcast or has failed. */
  turn: Promise<void>;
  /** The accepted transactions by nonce. */
  accepted: Map<number, Signed>;
}

/**
 * The senders by chain and address. They outlive the wallet objects, which are created at every switch of
 * account or network.
 */
const senders = new Map<string, Sender>();

function senderOf({ node, address }: EvmWallet): Sender {
  const key = `${node.chainId} ${address}`;
  const sender = senders.get(key) ?? { turn: Promise.resolve(), accepted: new Map() };
  senders.set(key, sender);
  return sender;
}

/**
 * Signs a payment on an EVM network or the C-Chain for `payOnce`. The receipt is the transaction's hash.
 * Values in the request are signed unchanged. The wallet's next payment waits until this one has been
 * broadcast, so the caller must broadcast it.
 *
 * A payment of the user's own has a purpose, which names its token and recipient.
 *
 * @throws PaidEarlierError if the same payment has been broadcast again
 * @throws EarlierUnconfirmedError if another one with the same purpose has, and is still pending
 */
export async function signEvmPayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest,
  purpose?: string,
): Promise<SignedPayment<string>> {
  const sender = senderOf(wallet);
  const content = `${request.value} ${request.data}`;
  const endTurn = await takeTurn(sender);
  try {
    let isNonceNamed = true;
    const signed = await wallet.signTransaction(request, async () => {
      isNonceNamed = false;
      const { nonce, isPending } = await findNonce(wallet, sender);
      if (purpose) await reportRebroadcast(wallet, sender, purpose, content);
      if (purpose && isPending) throw new Error(translate('evm.nonceTaken'));
      return nonce;
    });
    return new EvmPayment(wallet, sender, { ...signed, isNonceNamed, purpose, content }, endTurn);
  } catch (error) {
    endTurn();
    throw error;
  }
}

async function takeTurn(sender: Sender): Promise<() => void> {
  const before = sender.turn;
  let endTurn = () => {};
  sender.turn = new Promise((resolve) => {
    endTurn = resolve;
  });
  await before;
  return endTurn;
}

async function findNonce({ node, address }: EvmWallet, { accepted }: Sender) {
  const [mined, counted] = await Promise.all([
    node.getTransactionCount(address, 'latest'),
    node.getTransactionCount(address, 'pending'),
  ]);
  let nonce = Math.max(mined, counted);
  let isPending = counted > mined;
  const unsettled = [...accepted.values()].filter((own) => own.nonce >= mined);
  for (const own of unsettled.sort((a, b) => a.nonce - b.nonce)) {
    if (own.isNonceNamed && own.nonce > nonce) continue;
    const state = await followUp(node, own);
    // The new transaction replaces this one.
    if (state === 'refused') break;
    isPending ||= state === 'pending';
    nonce = Math.max(nonce, own.nonce + 1);
  }
  return { nonce, isPending };
}

async function reportRebroadcast(
  wallet: EvmWallet,
  sender: Sender,
  purpose: string,
  content: string,
) {
  for (const own of sender.accepted.values()) {
    const { rebroadcastAt = 0 } = own;
    // After a long time the user means a new payment. The report would make them believe that it was made.
    if (own.purpose !== purpose || Date.now() - rebroadcastAt > ONE_HOUR) continue;
    const isSame = own.content === content;
    // With another amount it can be the same payment at a new price, or a further one. So it is reported only
    // while the earlier one is pending, and never as paid.
    if (!isSame && (await findState(wallet.node, own)) !== 'pending') continue;
    const { is } = await new EvmPayment(wallet, sender, own).lookUp();
    if (is !== 'accepted') continue;
    own.rebroadcastAt = undefined;
    throw isSame ? new PaidEarlierError() : new EarlierUnconfirmedError();
  }
}

type State = 'mined' | 'pending';

async function findState(
  node: EvmNode,
  { hash }: SignedEvmTransaction,
): Promise<State | undefined> {
  type Found = { blockNumber?: string | null } | null;
  const transaction = await node.request<Found>('eth_getTransactionByHash', hash);
  return transaction ? (transaction.blockNumber ? 'mined' : 'pending') : undefined;
}

/** Returns the state of an accepted transaction. If the node does not know it, it is broadcast again. */
async function followUp(node: EvmNode, own: Signed): Promise<State | 'refused'> {
  const state = await findState(node, own);
  if (state) return state;
  try {
    await node.request('eth_sendRawTransaction', own.raw);
  } catch (error) {
    if (error instanceof EvmRefusalError) return stateAfterRefusal(error, own);
    own.rebroadcastAt = Date.now();
    throw error;
  }
  own.rebroadcastAt = Date.now();
  return 'pending';
}

/** Returns the state of a transaction that a node has refused to accept again. */
function stateAfterRefusal(refusal: EvmRefusalError, own: Signed): State | 'refused' {
  if (isNonceUsed(refusal)) return 'mined';
  if (isKnown(refusal)) return 'pending';
  if (/^transaction underpriced|block base fee/i.test(refusal.message)) return 'refused';
  // Any other refusal may come from a node that lags, or that has a replacement.
  own.refusedSince ??= Date.now();
  return Date.now() - own.refusedSince > MAX_LAG_MS ? 'refused' : 'pending';
}

const isKnown = ({ message }: EvmRefusalError) =>
  /already (known|imported)|^known transaction/i.test(message);
const isNonceUsed = ({ message }: EvmRefusalError) => /nonce too low/i.test(message);

class EvmPayment implements SignedPayment<string> {
  private nonceUsedSince?: number;
  private readonly predecessor?: Signed;

  constructor(
    private readonly wallet: EvmWallet,
    private readonly sender: Sender,
    private readonly signed: Signed,
    private endTurn?: () => void,
  ) {
    this.predecessor = sender.accepted.get(signed.nonce);
  }

  async broadcast(): Promise<string> {
    const isRetry = !this.endTurn;
    const endTurn = this.endTurn ?? (await takeTurn(this.sender));
    this.endTurn = undefined;
    try {
      const { rival } = this;
      if (isRetry && rival && this.isSuperseded) {
        // This transaction would compete with a payment that was reported as sent.
        const state = await followUp(this.wallet.node, rival);
        if (state !== 'refused') throw new UnconfirmedError();
      }
      await this.send();
      return this.accept();
    } finally {
      endTurn();
    }
  }

  private async send(): Promise<void> {
    const { hash, raw } = this.signed;
    try {
      if ((await this.wallet.node.request('eth_sendRawTransaction', raw)) === hash) return;
    } catch (error) {
      if (!(error instanceof EvmRefusalError)) throw new UnconfirmedError({ cause: error });
      // If a provider forwards a request twice, it reports the refusal of the second copy.
      if (isKnown(error)) return;
      if (!isNonceUsed(error)) throw error;
      const { is } = await this.lookUp().catch(() => ({ is: 'open' }));
      if (is === 'accepted') return;
      throw is === 'void' ? error : new UnconfirmedError({ cause: error });
    }
    throw new UnconfirmedError({ cause: new Error('The node names another transaction') });
  }

  private accept(): string {
    this.sender.accepted.set(this.signed.nonce, this.signed);
    return this.signed.hash;
  }

  /**
   * Another transaction that was accepted with this nonce. Its bytes can be the same, if two sites request
   * the same payment and the first site's transaction has never arrived.
   */
  private get rival(): Signed | undefined {
    const accepted = this.sender.accepted.get(this.signed.nonce);
    return accepted === this.signed ? undefined : accepted;
  }

  private get isSuperseded(): boolean {
    return this.rival !== undefined && this.rival !== this.predecessor;
  }

  async lookUp(): Promise<PaymentStatus<string>> {
    const { wallet, rival, isSuperseded } = this;
    const { hash, nonce } = this.signed;
    const { node, address } = wallet;
    const readReceipt = (of: string) =>
      node.request<{ status?: string } | null>('eth_getTransactionReceipt', of);
    // The count is read first, so that a transaction that is mined between the requests does not look
    // replaced.
    const mined = await node.getTransactionCount(address, 'latest');
    const [state, receipt, receiptOfRival] = await Promise.all([
      findState(node, this.signed),
      readReceipt(hash),
      rival && readReceipt(rival.hash),
    ]);
    if (receipt?.status === '0x0' || receiptOfRival) return { is: 'void' };
    if (receipt || (state && !isSuperseded)) return { is: 'accepted', receipt: this.accept() };
    if (mined <= nonce) return { is: 'open' };
    this.nonceUsedSince ??= Date.now();
    return { is: Date.now() - this.nonceUsedSince > MAX_LAG_MS ? 'void' : 'open' };
  }
}
