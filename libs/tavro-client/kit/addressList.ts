import type { UTXO } from './formats';
import type { HDNode } from './hdNode';

/** What a chain knows of some addresses. `used` are those that have ever owned an output there. */
export interface Holdings {
  utxos: UTXO[];
  used: string[];
}

/** The addresses of a wallet for one purpose, such as change on the X-Chain. */
export interface AddressList {
  /**
   * The one to hand out, and to pay to oneself. Whatever a node has said of used ones, every scan from
   * the bare phrase comes to it.
   */
  readonly current: string;
  /** Those that are used, and the current one. */
  readonly all: string[];
  /** The outputs of all addresses. Moves on past those that turn out to be used. */
  scan(read: (addresses: string[]) => Promise<Holdings>): Promise<UTXO[]>;
}

export const singleAddress = (address: string): AddressList => ({
  current: address,
  all: [address],
  scan: async (read) => (await read([address])).utxos,
});

/** So many unused addresses in a row end a scan. So the first ones are part of every scan. */
const GAP = 20;
/** No wallet has used more. A node that calls every address used must not keep a scan going for ever. */
const LONGEST_SCAN = 2000;
/** Milliseconds of deriving before the screen gets its turn. */
const SLICE = 10;
/** Addresses that are derived in one go. */
const BATCH = 20;

export class HDAddressList implements AddressList {
  /** Of the address that follows the last one that a node called used. It never goes back. */
  private index = 0;

  constructor(private readonly branch: HDNode) {}

  get current(): string {
    return this.branch.addressAt(Math.min(this.index, GAP - 1));
  }

  get all(): string[] {
    return this.branch.addressesOf(0, this.index + 1);
  }

  async scan(read: (addresses: string[]) => Promise<Holdings>): Promise<UTXO[]> {
    const pages: UTXO[][] = [];
    for (let scanned = 0; scanned < Math.min(this.index + GAP, LONGEST_SCAN); ) {
      // Each page waits for the one before, so they grow with what this scan has found.
      const addresses = await this.derive(
        scanned,
        this.index + GAP + Math.min(scanned, this.index),
      );
      const { utxos, used } = await read(addresses);
      const isUsed = new Set(used);
      for (const address of addresses) {
        if (scanned >= this.index + GAP) break;
        scanned++;
        if (isUsed.has(address)) this.index = Math.max(this.index, scanned);
      }
      pages.push(utxos);
    }
    // What lies beyond the gap is found or not as the pages fall: it must not count.
    const own = new Set(this.branch.addressesOf(0, this.index + GAP));
    return pages.flat().filter(({ output }) => output.addresses.some((owner) => own.has(owner)));
  }

  private async derive(from: number, to: number): Promise<string[]> {
    let sliceStart = Date.now();
    for (let start = from; start < to; start += BATCH) {
      this.branch.addressesOf(start, Math.min(start + BATCH, to));
      if (Date.now() - sliceStart < SLICE) continue;
      await new Promise((resolve) => setTimeout(resolve));
      sliceStart = Date.now();
    }
    return this.branch.addressesOf(from, to);
  }
}
