import { tokenContracts } from '../../norvix/genesis';

/** The price of an NFT: an amount in the token's smallest unit. */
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

/** The default price of a template's assets: five dollars times its id, and less from id 30 on. */
const defaultPrice = (template: number) =>
  price(
    BigInt(template < 30 ? template * 20 : 10 + ((template * 137) % 401)) * 250_000n,
    'XUSDC',
    6,
  );

/** The price of each template's assets; null if none is on sale. */
export class NftPrices {
  private readonly changed = new Map<number, NftPrice | null>([
    [2, price(5_000_000n, 'NVX', 4)],
    [3, null],
  ]);

  of(template: number): NftPrice | null {
    const changed = this.changed.get(template);
    return changed === undefined ? defaultPrice(template) : changed;
  }

  /** Sets a price in whole dollars; null takes the assets off the market. */
  set(template: number, usd: number | null): void {
    this.changed.set(template, usd === null ? null : price(BigInt(usd) * 1_000_000n, 'XUSDC', 6));
  }
}
