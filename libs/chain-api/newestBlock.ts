import { askSeveral } from './askSeveral';
import { failedAt, markAsFailed, markAsWorking } from './failedNodes';
import { RpcError } from './rpcError';

/** The newest block according to a node. */
interface ReportedBlock {
  node: string;
  /** The time of the block in milliseconds. */
  time: number;
}

/**
 * Finds the newest block of a chain, without trusting a single node. On a node that is out of sync a payment
 * would seem confirmed although no other node ever sees it. If a node's time is ahead, a payment would expire
 * too late, and that node could broadcast it hours later. So a block is trusted if a second node or the device's
 * clock confirms its time. The clock may be wrong, and counts only as much as one node.
 *
 * @throws the last error if no node responds
 */
export async function findNewestBlock<Block extends ReportedBlock>(
  nodes: readonly string[],
  readBlock: (node: string) => Promise<Block>,
  /** The maximum difference between two times that confirm each other. */
  maxSecondsApart: number,
): Promise<Block> {
  const isNear = (a: number, b: number) => Math.abs(a - b) <= maxSecondsApart * 1000;
  const isNearClock = ({ time }: Block) => isNear(time, Date.now());
  /** Returns the newest confirmed block. Of about equally new ones it is that of the preferred node. */
  const findConfirmed = (blocks: readonly Block[]) => {
    const confirmed = blocks.filter(
      (block) =>
        isNearClock(block) ||
        blocks.some((other) => other.node !== block.node && isNear(other.time, block.time)),
    );
    const newest = Math.max(...confirmed.map(({ time }) => time));
    return confirmed
      .filter(({ time }) => isNear(time, newest))
      .sort((a, b) => nodes.indexOf(a.node) - nodes.indexOf(b.node))[0];
  };
  /** Usually the preferred node, another one and the clock agree, and the slowest node causes no delay. */
  const areAgreed = (blocks: readonly Block[]) => {
    const nearClock = blocks.filter(isNearClock);
    return nearClock.length > 1 && nearClock.some(({ node }) => node === nodes[0]);
  };

  let lastError: unknown = new RpcError();
  const ask = (node: string) =>
    readBlock(node).catch((error) => {
      lastError = error;
      debug.error(`${node} failed at get_info`, error);
      markAsFailed(node);
      return undefined;
    });
  const hasConfirmed = (blocks: readonly Block[]) => findConfirmed(blocks) !== undefined;
  const isEnough = (blocks: readonly Block[], areComplete: boolean) =>
    areComplete ? hasConfirmed(blocks) : areAgreed(blocks);
  const blocks = await askSeveral(nodes, ask, isEnough, hasConfirmed);

  const distance = ({ time }: Block) => Math.abs(time - Date.now());
  const chosen = findConfirmed(blocks) ?? [...blocks].sort((a, b) => distance(a) - distance(b))[0];
  if (!chosen) throw lastError;
  // A node that disagrees or is slow counts as failed, so that it is asked last.
  for (const node of nodes) {
    const block = blocks.find((other) => other.node === node);
    if (block && isNear(block.time, chosen.time)) markAsWorking(node);
    else if (block || (!areAgreed(blocks) && !failedAt(node))) markAsFailed(node);
  }
  return chosen;
}
