import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet, SignedEvmTransaction } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import type { PaymentStatus, SignedPayment } from './payOnce';

/**
 * Milliseconds. A provider is many nodes, and the next one may not know of a transaction that was
 * just accepted. Later the node is asked, since it may have dropped the transaction.
 */
const NONCE_MEMORY = 30_000;

interface Sender {
  /** Ends when the payment that has its turn has been broadcast, or has failed. */
  turn: Promise<void>;
  accepted?: SignedEvmTransaction & { at: number };
}

const senders = new WeakMap<EvmWallet, Sender>();

/**
 * For `payOnce`, on an EVM network or the C-Chain; the receipt is the transaction's hash. Payments
 * of one wallet take turns from choosing their nonce to their first broadcast, which must follow.
 */
export async function signEvmPayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest,
): Promise<SignedPayment<string>> {
  const sender = senders.get(wallet) ?? { turn: Promise.resolve() };
  senders.set(wallet, sender);
  const endTurn = await takeTurn(sender);
  const signed = await lowestNonce(wallet, sender)
    .then((nonce) => wallet.signTransaction(request, nonce))
    .catch((error) => {
      endTurn();
      throw error;
    });
  return {
    async broadcast() {
      try {
        await broadcast(wallet, signed);
        // A site may name any nonce, which says nothing about the next one.
        if (request.nonce === undefined) sender.accepted = { ...signed, at: Date.now() };
        return signed.hash;
      } finally {
        endTurn();
      }
    },
    lookUp: () => lookUp(wallet, signed),
  };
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

/** Some providers count no pending transaction. Its nonce again would repeat or replace it. */
async function lowestNonce({ node }: EvmWallet, { accepted }: Sender): Promise<number> {
  if (!accepted) return 0;
  const isRecent = Date.now() - accepted.at < NONCE_MEMORY;
  const isHeld = isRecent || (await node.request('eth_getTransactionByHash', accepted.hash));
  return isHeld ? accepted.nonce + 1 : 0;
}

async function broadcast(wallet: EvmWallet, signed: SignedEvmTransaction): Promise<void> {
  try {
    const hash = await wallet.node.request('eth_sendRawTransaction', signed.raw);
    if (hash === signed.hash) return;
  } catch (error) {
    if (error instanceof EvmRefusalError) return unlessRepeated(error, wallet, signed);
    throw new UnconfirmedError({ cause: error });
  }
  throw new UnconfirmedError({ cause: new Error('The node names another transaction') });
}

/** A provider that passes a request on twice reports the refusal of the second copy. */
async function unlessRepeated(
  refusal: EvmRefusalError,
  wallet: EvmWallet,
  signed: SignedEvmTransaction,
): Promise<void> {
  if (/already (known|imported)|^known transaction/i.test(refusal.message)) return;
  if (!/nonce too low/i.test(refusal.message)) throw refusal;
  const status = await lookUp(wallet, signed).catch((cause) => {
    throw new UnconfirmedError({ cause });
  });
  if (status.is !== 'accepted') throw refusal;
}

async function lookUp(
  { node, address }: EvmWallet,
  { hash, nonce }: SignedEvmTransaction,
): Promise<PaymentStatus<string>> {
  // The count first: a transaction that is mined between the requests must not look replaced.
  const mined = await node.getTransactionCount(address, 'latest');
  const [transaction, receipt] = await Promise.all([
    node.request('eth_getTransactionByHash', hash),
    node.request<{ status?: string } | null>('eth_getTransactionReceipt', hash),
  ]);
  const isReverted = receipt?.status === '0x0';
  if (isReverted) return { is: 'void' };
  if (transaction || receipt) return { is: 'accepted', receipt: hash };
  return { is: mined > nonce ? 'void' : 'open' };
}
