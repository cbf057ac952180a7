import type { UTXO } from './formats';
import type { HDNode } from './hdNode';

/** The data of a chain about some addresses. `used` contains those that have ever owned an output. */
export interface Holdings {
  utxos: UTXO[];
  used: string[];
}

/** The addresses of a wallet for one purpose, such as change on the X-Chain. */
export interface AddressList {
  /**
   * The address for receiving, and for the wallet's own change. Every scan that starts with only the phrase
   * finds it, whatever a node has reported about used addresses.
   */
  readonly current: string;
  /** The addresses up to the last used one, and the next one. */
  readonly all: string[];
  /** Returns the outputs of all addresses, and moves on from those that turn out to be used. */
  scan(read: (addresses: string[]) => Promise<Holdings>): Promise<UTXO[]>;
}

export const singleAddress = (address: string): AddressList => ({
  current: address,
  all: [address],
  scan: async (read) => (await read([address])).utxos,
});

/** A scan ends after this many unused addresses in a row, so it always includes the first 20. */
const GAP = 20;
/** No wallet has used more addresses. The limit ends the scan if a node reports every address as used. */
const MAX_SCANNED_ADDRESSES = 2000;
/** After this time the derivation of addresses pauses, so that the screen can react. */
const MAX_BLOCKING_MS = 10;
/** The number of addresses that are derived together. */
const BATCH_SIZE = 20;

export class HDAddressList implements AddressList {
  /** The index after the last address that a node reported as used. It never decreases. */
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
    let scanned = 0;
    while (scanned < Math.min(this.index + GAP, MAX_SCANNED_ADDRESSES)) {
      // Each page of addresses is requested only after the previous one. To need few requests, the pages grow
      // with the number of used addresses.
      const addresses = await this.deriveWithPauses(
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
    // The last page can contain addresses beyond the gap. They are ignored, because another scan with other
    // pages would not find them.
    const own = new Set(this.branch.addressesOf(0, this.index + GAP));
    return pages.flat().filter(({ output }) => output.addresses.some((owner) => own.has(owner)));
  }

  private async deriveWithPauses(from: number, to: number): Promise<string[]> {
    let sliceStart = Date.now();
    for (let start = from; start < to; start += BATCH_SIZE) {
      // The branch keeps the addresses that it has derived.
      this.branch.addressesOf(start, Math.min(start + BATCH_SIZE, to));
      if (Date.now() - sliceStart < MAX_BLOCKING_MS) continue;
      await new Promise((resolve) => setTimeout(resolve));
      sliceStart = Date.now();
    }
    return this.branch.addressesOf(from, to);
  }
}
