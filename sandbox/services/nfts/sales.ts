import type { Chain } from '../../norvix/chain';
import type { NftPrice, NftPrices } from './prices';

/** One piece that changed hands for money on the market. */
export interface Sale {
  id: number;
  /** Milliseconds since the epoch. */
  time: number;
  asset: string;
  collection: string;
  template: number;
  seller: string;
  buyer: string;
  price: NftPrice;
}

const FIRST_ASSET = 1_099_511_627_776;
const DAY = 86_400_000;

/** Whom some pieces went through before they reached the one who had them made. */
const DEALERS = ['sophia', 'victor'];

/**
 * Every sale so far, oldest first. Each piece was sold by its maker when it was minted, and two of
 * three went through other hands, a little dearer each time.
 */
export function salesOf(chain: Chain, prices: NftPrices): Sale[] {
  const mints = chain.journal.filter(
    ({ contract, name }) => contract === 'atomicassets' && name === 'mintasset',
  );
  const sales = mints.flatMap(({ data, time }, i): Omit<Sale, 'id'>[] => {
    const template = Number(data.template_id);
    const price = prices.of(template);
    if (!price) return [];
    const buyers = [...DEALERS.slice(0, i % 3), String(data.new_asset_owner)];
    const piece = { asset: String(FIRST_ASSET + i), collection: String(data.collection_name) };
    return buyers.map((buyer, step) => {
      const seller = buyers[step - 1] ?? String(data.authorized_minter);
      const missing = BigInt(buyers.length - 1 - step);
      const paid = { ...price, units: price.units - (price.units * missing) / 4n };
      return { ...piece, template, time: time + step * DAY, seller, buyer, price: paid };
    });
  });
  return sales
    .filter(({ time }) => time <= chain.now())
    .sort((a, b) => a.time - b.time)
    .map((sale, i) => ({ id: 1000 + i, ...sale }));
}
