/*
 * Reads a node's whole chain over JSON-RPC and keeps it in memory, with the token transfers
 * decoded from the receipts. Mined blocks are appended to one list for each node, in which the
 * position equals the block number. Pending transactions are fetched anew at each call and not
 * kept. The lists belong to the node object, so a new node starts with an empty one.
 */
import { toQuantity } from '@libs/evm/evmNode';
import type { Anvil } from './anvil';

/** The topic of the event `Transfer(address,address,uint256)`. */
const TRANSFER_TOPIC = '0xddf252ad1be2c89b69c2b068fc378daa952ba7f163c4a11628f55a4df523b3ef';

/** The beginning of a call of `balanceOf(address)`. */
const BALANCE_OF_SELECTOR = '0x70a08231';

/** A transaction in the node's format: numbers in hexadecimal, addresses in lower case. */
export interface NodeTransaction {
  hash: string;
  from: string;
  to: string | null;
  value: string;
  input: string;
  nonce: string;
  type: string;
  gas: string;
}

interface Receipt {
  status: string;
  gasUsed: string;
  effectiveGasPrice: string;
  logs: { address: string; topics: string[]; data: string; logIndex: string }[];
}

export interface TokenTransfer {
  token: string;
  from: string;
  to: string;
  value: bigint;
  logIndex: number;
}

export interface IndexedTransaction extends NodeTransaction {
  /** undefined while the transaction is pending. */
  mined?: { block: number; time: Date; isOk: boolean; gasUsed: bigint; gasPrice: bigint };
  transfers: TokenTransfer[];
}

/** The transactions of each node, by block. */
const indexes = new WeakMap<Anvil, Promise<IndexedTransaction[][]>>();

/** Returns all transactions of the node, newest first. Each block is read only once. */
export async function readTransactions(node: Anvil): Promise<IndexedTransaction[]> {
  // Each call continues from the promise of the call before it. Two calls at once therefore extend
  // the list in turn, and the second reads only blocks that the first did not.
  const index = (indexes.get(node) ?? Promise.resolve([])).then((known) =>
    addNewBlocks(node, known),
  );
  // This must happen before the first `await`. Otherwise a simultaneous call would start from the
  // same old list and read the blocks again.
  indexes.set(node, index);
  const mined = (await index).flat();
  type Pool = { pending: Record<string, Record<string, NodeTransaction>> };
  const { pending } = await node.call<Pool>('txpool_content');
  const unmined = Object.values(pending).flatMap((byNonce) => Object.values(byNonce));
  return [...mined, ...unmined.map((transaction) => ({ ...transaction, transfers: [] }))].reverse();
}

async function addNewBlocks(node: Anvil, known: IndexedTransaction[][]) {
  // Blocks count from 0. If 4 are known and the newest is number 9, the length is 6, for blocks 4
  // to 9.
  const length = Number(await node.call('eth_blockNumber')) + 1 - known.length;
  const blocks = Array.from({ length }, (_, i) => readBlock(node, known.length + i));
  return [...known, ...(await Promise.all(blocks))];
}

async function readBlock(node: Anvil, block: number): Promise<IndexedTransaction[]> {
  type Block = { timestamp: string; transactions: NodeTransaction[] };
  const number = toQuantity(block);
  const { timestamp, transactions } = await node.call<Block>('eth_getBlockByNumber', number, true);
  const time = new Date(Number(timestamp) * 1000);
  return Promise.all(
    transactions.map(async (transaction) => {
      const receipt = await node.call<Receipt>('eth_getTransactionReceipt', transaction.hash);
      const gasUsed = BigInt(receipt.gasUsed);
      const gasPrice = BigInt(receipt.effectiveGasPrice);
      const mined = { block, time, isOk: receipt.status === '0x1', gasUsed, gasPrice };
      return { ...transaction, mined, transfers: transfersOf(receipt) };
    }),
  );
}

/**
 * An indexed address fills a topic of 32 bytes, so its last 40 digits are the address. Other
 * events give no entry.
 */
const transfersOf = ({ logs }: Receipt): TokenTransfer[] =>
  logs.flatMap(({ address, topics: [topic, from = '', to = ''], data, logIndex }) =>
    topic === TRANSFER_TOPIC
      ? {
          token: address,
          from: `0x${from.slice(-40)}`,
          to: `0x${to.slice(-40)}`,
          value: BigInt(data),
          logIndex: Number(logIndex),
        }
      : [],
  );

/**
 * An argument takes 32 bytes, so the owner's 40 digits are padded to 64.
 */
export async function tokenBalance(node: Anvil, token: string, owner: string): Promise<bigint> {
  const data = BALANCE_OF_SELECTOR + owner.slice(2).padStart(64, '0');
  return BigInt(await node.call('eth_call', { to: token, data }, 'latest'));
}
