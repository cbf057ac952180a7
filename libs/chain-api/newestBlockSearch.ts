import { failedAt, markAsFailed, markAsWorking } from './failedNodes';
import { RpcError } from './rpcError';

/** The time that other nodes have to respond after one has reported a plausible newest block. */
const CONFIRMATION_TIMEOUT_MS = 2000;

/** The newest block according to a node. */
export interface ReportedBlock {
  node: string;
  /** The time of the block in milliseconds. */
  time: number;
}

/**
 * Finds the newest block of a chain, without trusting a single node. On a node that is out of sync a payment
 * would seem confirmed although no other node ever sees it. If a node's time is ahead, a payment would expire
 * too late, and that node could broadcast it hours later. So several nodes are asked in parallel, and a block
 * is trusted if a second node or the device's clock confirms its time. The clock may be wrong, and counts
 * only as much as one node.
 */
export class NewestBlockSearch<Block extends ReportedBlock> {
  private readonly blocks: Block[] = [];
  private readonly silentNodes: Set<string>;
  private lastError: unknown = new RpcError();
  private chosen?: Block;

  constructor(
    private readonly nodes: readonly string[],
    private readonly readBlock: (node: string) => Promise<Block>,
    /** The maximum difference between two times that confirm each other. */
    private readonly maxSecondsApart: number,
  ) {
    this.silentNodes = new Set(nodes);
  }

  /** @throws the last error if no node responds */
  async run(): Promise<Block> {
    const failedNodes = this.nodes.filter((node) => failedAt(node) > 0);
    const workingNodes = this.nodes.filter((node) => !failedNodes.includes(node));

    await this.askNodes(workingNodes, () => this.findConfirmed() !== undefined);
    this.chosen = this.findConfirmed();
    if (!this.chosen) {
      // Nodes that have failed recently are asked only now, because they can cause a delay.
      await this.askNodes(failedNodes, () => this.blocks.length > 0);
      this.chosen = this.findConfirmed() ?? this.findNearestToClock();
    }
    if (!this.chosen) throw this.lastError;
    for (const block of this.blocks) this.rateNode(block, this.chosen);
    return this.chosen;
  }

  /**
   * Asks nodes in parallel. Resolves when the responses agree, when all nodes have responded, or some time
   * after `isEnough` has first returned true.
   */
  private askNodes(nodes: readonly string[], isEnough: () => boolean): Promise<void> {
    return new Promise((resolve) => {
      const stopWaiting = () => {
        for (const node of nodes) if (this.silentNodes.has(node)) markAsFailed(node);
        resolve();
      };
      const checkResponses = () => {
        if (this.isAgreed()) resolve();
        else if (isEnough()) setTimeout(stopWaiting, CONFIRMATION_TIMEOUT_MS);
      };
      checkResponses();
      const requests = nodes.map((node) => this.askNode(node).then(checkResponses));
      Promise.all(requests).then(() => resolve());
    });
  }

  private async askNode(node: string): Promise<void> {
    try {
      const block = await this.readBlock(node);
      this.blocks.push(block);
      // This response has arrived after the search has ended.
      if (this.chosen) this.rateNode(block, this.chosen);
    } catch (error) {
      this.lastError = error;
      debug.error(`${node} failed at get_info`, error);
      markAsFailed(node);
    }
    this.silentNodes.delete(node);
  }

  /** A node that disagrees with the chosen block counts as failed, so that it is asked last. */
  private rateNode({ node, time }: Block, chosen: Block): void {
    if (this.isNear(time, chosen.time)) markAsWorking(node);
    else markAsFailed(node);
  }

  private isNear(a: number, b: number): boolean {
    return Math.abs(a - b) <= this.maxSecondsApart * 1000;
  }

  /**
   * Returns whether the preferred node, another node and the device's clock agree. This is the usual case, in
   * which the slowest node causes no delay.
   */
  private isAgreed(): boolean {
    const nearClock = this.blocks.filter(({ time }) => this.isNear(time, Date.now()));
    return nearClock.length > 1 && nearClock.some(({ node }) => node === this.nodes[0]);
  }

  /**
   * Returns the newest block that another node or the device's clock confirms. Of about equally new ones it is
   * that of the preferred node. Otherwise any false node could choose the block to which payments refer, and so
   * block all of them, by reporting a slightly later time.
   */
  private findConfirmed(): Block | undefined {
    const isConfirmed = (block: Block) =>
      this.isNear(block.time, Date.now()) ||
      this.blocks.some((other) => other.node !== block.node && this.isNear(other.time, block.time));
    const confirmed = this.blocks.filter(isConfirmed);
    const newest = Math.max(...confirmed.map(({ time }) => time));
    return confirmed
      .filter(({ time }) => this.isNear(time, newest))
      .sort((a, b) => this.nodes.indexOf(a.node) - this.nodes.indexOf(b.node))[0];
  }

  private findNearestToClock(): Block | undefined {
    const distance = ({ time }: Block) => Math.abs(time - Date.now());
    return [...this.blocks].sort((a, b) => distance(a) - distance(b))[0];
  }
}
