import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { type EvmNode, EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet, SignedEvmTransaction } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { ONE_HOUR } from '@/lib/time';
import { translate } from '@/translations/translate';
import { PaidEarlierError, type PaymentStatus, type SignedPayment } from './payOnce';

/*
 * Nonces. A provider is many nodes: some lag by blocks, some leave out what is pending, and any may
 * drop what it has accepted. So the wallet remembers the last transaction that was accepted with each
 * nonce, and a new one gets the first nonce behind all that is mined, pending or remembered. What the
 * node does not know is handed over again first: the same bytes are never executed twice, and leave no
 * gap. The user's own payments do not queue: they are refused while anything is pending, from another
 * device too. A site's may queue, or name the nonce of what they replace.
 *
 * A user who sees that a payment never arrived pays again. By then the first one may have been handed
 * over again, so he is told of that one before another is made.
 */

/**
 * Milliseconds. Of a provider's nodes one can know that a nonce is used, and the next one not yet by
 * which transaction. They are apart by some blocks, not by minutes.
 */
const LONGEST_LAG = 5 * 60_000;

interface Signed extends SignedEvmTransaction {
  /** By a site. It can lie far ahead, and says nothing about the next nonce then. */
  isNonceNamed: boolean;
  purpose?: string;
  /** When it was last handed over again. The user may have seen before that it had not arrived. */
  sentAgainAt?: number;
  /** When a node first refused to take it once more. */
  refusedSince?: number;
}

interface Sender {
  /** Ends when the payment that has its turn has been broadcast, or has failed. */
  turn: Promise<void>;
  /** By nonce. */
  accepted: Map<number, Signed>;
}

/** By chain and address: a wallet is opened anew at every switch of account or network. */
const senders = new Map<string, Sender>();

function senderOf({ node, address }: EvmWallet): Sender {
  const key = `${node.chainId} ${address}`;
  const sender = senders.get(key) ?? { turn: Promise.resolve(), accepted: new Map() };
  senders.set(key, sender);
  return sender;
}

/**
 * For `payOnce`, on an EVM network or the C-Chain; the receipt is the transaction's hash. What the
 * request names is signed as it is. Payments of one wallet take turns from choosing their nonce to
 * their first broadcast, which must follow.
 *
 * A payment of the user's own has a purpose, which names its token and recipient.
 *
 * @throws PaidEarlierError when one of the same purpose has been handed over again
 */
export async function signEvmPayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest,
  purpose?: string,
): Promise<SignedPayment<string>> {
  const sender = senderOf(wallet);
  const endTurn = await takeTurn(sender);
  try {
    let isNonceNamed = true;
    const signed = await wallet.signTransaction(request, async () => {
      isNonceNamed = false;
      const { nonce, isPending } = await findNonce(wallet, sender);
      if (purpose) await tellOfSentAgain(wallet, sender, purpose);
      if (purpose && isPending) throw new Error(translate('evm.nonceTaken'));
      return nonce;
    });
    return new EvmPayment(wallet, sender, { ...signed, isNonceNamed, purpose }, endTurn);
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
    // The new one takes its place.
    if (state === 'refused') break;
    isPending ||= state === 'pending';
    nonce = Math.max(nonce, own.nonce + 1);
  }
  return { nonce, isPending };
}

async function tellOfSentAgain(wallet: EvmWallet, sender: Sender, purpose: string) {
  for (const own of sender.accepted.values()) {
    const { sentAgainAt = 0 } = own;
    // Much later he means a new payment, and would take it for made.
    if (own.purpose !== purpose || Date.now() - sentAgainAt > ONE_HOUR) continue;
    const { is } = await new EvmPayment(wallet, sender, own).lookUp();
    if (is !== 'accepted') continue;
    own.sentAgainAt = undefined;
    throw new PaidEarlierError();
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

/** Where an accepted transaction is. It is handed over again when the node does not know it. */
async function followUp(node: EvmNode, own: Signed): Promise<State | 'refused'> {
  const state = await findState(node, own);
  if (state) return state;
  own.sentAgainAt = Date.now();
  try {
    await node.request('eth_sendRawTransaction', own.raw);
    return 'pending';
  } catch (error) {
    if (!(error instanceof EvmRefusalError)) throw error;
    if (isNonceUsed(error)) return 'mined';
    if (isKnown(error)) return 'pending';
    if (/^transaction underpriced|block base fee/i.test(error.message)) return 'refused';
    // Any other refusal may be that of a node which lags, or holds a replacement.
    own.refusedSince ??= Date.now();
    return Date.now() - own.refusedSince > LONGEST_LAG ? 'refused' : 'pending';
  }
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
        // It would compete with a payment that has been called sent.
        const state = await followUp(this.wallet.node, rival);
        if (state !== 'refused') throw new UnconfirmedError();
      }
      await this.handOver();
      return this.accept();
    } finally {
      endTurn();
    }
  }

  private async handOver(): Promise<void> {
    const { hash, raw } = this.signed;
    try {
      if ((await this.wallet.node.request('eth_sendRawTransaction', raw)) === hash) return;
    } catch (error) {
      if (!(error instanceof EvmRefusalError)) throw new UnconfirmedError({ cause: error });
      // A provider that passes a request on twice reports the refusal of the second copy.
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
   * Another one that was accepted with this nonce. Its bytes can be the same: two sites ask for the same
   * payment, and what the first has asked for never arrived.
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
    // The count first: a transaction that is mined between the requests must not look replaced.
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
    return { is: Date.now() - this.nonceUsedSince > LONGEST_LAG ? 'void' : 'open' };
  }
}
