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

/** A quarter of a dollar in the smallest unit of XUSDC. */
const QUARTER_DOLLAR = 250_000n;

/**
 * Returns the usual price of a template's assets. Below id 30 it is five dollars times the template's id.
 * The many templates from id 30 on cost between 2.50 and 102.50 dollars.
 */
function usualPrice(template: number): NftPrice {
  const quarters = template < 30 ? template * 20 : 10 + ((template * 137) % 401);
  return price(BigInt(quarters) * QUARTER_DOLLAR, 'XUSDC', 6);
}

/** The price of each template's assets. It is null if none of them is for sale. */
export class NftPrices {
  /** The prices that differ from the usual one. Tests can add more. */
  private readonly specialPrices = new Map<number, NftPrice | null>([
    [2, price(5_000_000n, 'NVX', 4)],
    [3, null],
  ]);

  of(template: number): NftPrice | null {
    const special = this.specialPrices.get(template);
    return special === undefined ? usualPrice(template) : special;
  }

  /** Sets a price in whole dollars. With null the template's assets are no longer for sale. */
  set(template: number, usd: number | null): void {
    const special = usd === null ? null : price(BigInt(usd) * 1_000_000n, 'XUSDC', 6);
    this.specialPrices.set(template, special);
  }
}
