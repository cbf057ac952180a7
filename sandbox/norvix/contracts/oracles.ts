import { Contract } from '../contract';
import { Struct } from '../schema';
import { table } from '../table';

const feeds = table('feeds', new Struct('feed', { index: 'uint64', name: 'string' }), ({ index }) =>
  BigInt(index),
);

const data = table(
  'data',
  new Struct('feed_data', { feed_index: 'uint64', aggregate: 'float64' }),
  ({ feed_index }) => BigInt(feed_index),
);

/**
 * Prices from outside the chain. The sandbox reports none, so tests add rows with
 * `control.run('eosio.put', …)`.
 */
export const oraclesContract = new Contract({}, [feeds, data]);
