import type { Chain } from '../../norvix/chain';
import type { NftPrice, NftPrices } from './prices';

/** The sale of one asset on the market. */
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

const FIRST_ASSET_ID = 1_099_511_627_776;
const DAY_MS = 86_400_000;

/** Some assets were sold to these accounts before the present owner bought them. */
const DEALERS = ['sophia', 'victor'];

/**
 * Returns all sales until now, oldest first. Each asset with a price was sold by its author when it was
 * minted. Two thirds of them were then sold again, once or twice, and each time at a higher price.
 */
export function salesOf(chain: Chain, prices: NftPrices): Sale[] {
  const mints = chain.executedActions.filter(
    ({ contract, name }) => contract === 'atomicassets' && name === 'mintasset',
  );
  const sales = mints.flatMap(({ data, time }, i): Omit<Sale, 'id'>[] => {
    const template = Number(data.template_id);
    const price = prices.of(template);
    if (!price) return [];
    const buyers = [...DEALERS.slice(0, i % 3), String(data.new_asset_owner)];
    const asset = { asset: String(FIRST_ASSET_ID + i), collection: String(data.collection_name) };
    return buyers.map((buyer, step) => {
      const seller = buyers[step - 1] ?? String(data.authorized_minter);
      const laterSales = BigInt(buyers.length - 1 - step);
      const paid = { ...price, units: price.units - (price.units * laterSales) / 4n };
      return { ...asset, template, time: time + step * DAY_MS, seller, buyer, price: paid };
    });
  });
  return sales
    .filter(({ time }) => time <= chain.now())
    .sort((a, b) => a.time - b.time)
    .map((sale, i) => ({ id: 1000 + i, ...sale }));
}
