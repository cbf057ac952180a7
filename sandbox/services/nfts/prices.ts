import { tokenContracts } from '../../norvix/genesis';

/** What an NFT costs: an amount in the token's smallest unit. */
export interface NftPrice {
  units: bigint;
  symbol: string;
  contract: string;
  precision: number;
}

const price = (units: bigint, symbol: string, precision: number): NftPrice => ({
  units,
  symbol,
  precision,
  contract: tokenContracts.get(symbol) ?? '',
});

/** The usual price of a template's pieces: five dollars times its number, less from the 30th on. */
const usual = (template: number) =>
  price(
    BigInt(template < 30 ? template * 20 : 10 + ((template * 137) % 401)) * 250_000n,
    'XUSDC',
    6,
  );

/** What the pieces of each template are sold for; null for those that nobody offers. */
export class NftPrices {
  private readonly changed = new Map<number, NftPrice | null>([
    [2, price(5_000_000n, 'NVX', 4)],
    [3, null],
  ]);

  of(template: number): NftPrice | null {
    const changed = this.changed.get(template);
    return changed === undefined ? usual(template) : changed;
  }

  /** A price in whole dollars, or none. */
  set(template: number, usd: number | null): void {
    this.changed.set(template, usd === null ? null : price(BigInt(usd) * 1_000_000n, 'XUSDC', 6));
  }
}
