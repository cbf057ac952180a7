import type { UTXO } from './formats';
import type { HDNode } from './hdNode';

/** What a chain knows of some addresses. `used` are those that have ever owned an output there. */
export interface Holdings {
  utxos: UTXO[];
  used: string[];
}

/** The addresses of a wallet for one purpose, such as change on the X-Chain. */
export interface AddressList {
  /** The one to hand out. */
  readonly current: string;
  /** Up to the current one. */
  readonly all: string[];
  /** The outputs of all addresses. Moves on past those that turn out to be used. */
  scan(read: (addresses: string[]) => Promise<Holdings>): Promise<UTXO[]>;
}

export const singleAddress = (address: string): AddressList => ({
  current: address,
  all: [address],
  scan: async (read) => (await read([address])).utxos,
});

/** So many unused addresses in a row end a scan. */
const GAP = 20;
/** Milliseconds of deriving before the screen gets its turn. */
const SLICE = 10;

export class HDAddressList implements AddressList {
  /** Of the address that follows the last used one. It never goes back. */
  private index = 0;

  constructor(private readonly branch: HDNode) {}

  get current(): string {
    return this.branch.addressAt(this.index);
  }

  get all(): string[] {
    return Array.from({ length: this.index + 1 }, (_, index) => this.branch.addressAt(index));
  }

  async scan(read: (addresses: string[]) => Promise<Holdings>): Promise<UTXO[]> {
    const pages: UTXO[][] = [];
    for (let scanned = 0; scanned < this.index + GAP; ) {
      const addresses = await this.derive(scanned, this.index + GAP);
      const { utxos, used } = await read(addresses);
      const last = used.reduce((max, address) => Math.max(max, addresses.indexOf(address)), -1);
      if (last >= 0) this.index = Math.max(this.index, scanned + last + 1);
      scanned += addresses.length;
      pages.push(utxos);
    }
    return pages.flat();
  }

  private async derive(from: number, to: number): Promise<string[]> {
    const addresses: string[] = [];
    let sliceStart = Date.now();
    for (let index = from; index < to; index++) {
      addresses.push(this.branch.addressAt(index));
      if (Date.now() - sliceStart < SLICE) continue;
      await new Promise((resolve) => setTimeout(resolve));
      sliceStart = Date.now();
    }
    return addresses;
  }
}
