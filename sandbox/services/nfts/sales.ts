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

/** Some assets were sold to these accounts before their present owner bought them. */
const DEALERS = ['sophia', 'victor'];

/**
 * Returns every sale so far, oldest first. Each asset that has a price was sold by its author when it
 * was minted. Two of three were sold again after that, at a higher price each time.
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
      const salesToCome = BigInt(buyers.length - 1 - step);
      const paid = { ...price, units: price.units - (price.units * salesToCome) / 4n };
      return { ...asset, template, time: time + step * DAY_MS, seller, buyer, price: paid };
    });
  });
  return sales
    .filter(({ time }) => time <= chain.now())
    .sort((a, b) => a.time - b.time)
    .map((sale, i) => ({ id: 1000 + i, ...sale }));
}
