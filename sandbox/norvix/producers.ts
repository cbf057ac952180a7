/*
 * Registers a fixed list of block producers on a chain. Each producer's account is created before
 * `regproducer` runs, because that action is executed under the producer's own name.
 */
import type { Chain } from './chain';
import { addSystemAccount } from './genesis';

const PRODUCER_KEY = 'PUB_K1_5t6wrz96yrvK6sBcbh3Byp5wYVu3HDyUYy4niRkY79oyCh7PTc';

/** The block producers. Stakers can vote for them. */
export const PRODUCERS = [
  'alpineblocks',
  'amberchain',
  'bluepeak',
  'brightnode',
  'cedarlabs',
  'cobaltbp',
  'coralblocks',
  'deltanode',
  'eastwindbp',
  'falconchain',
  'glacierbp',
  'granitenode',
  'harborbp',
  'ironbridge',
  'junipernode',
  'lanternbp',
  'mapleblocks',
  'northstarbp',
  'oakridgebp',
  'pinewoodbp',
  'quartznode',
  'riverbendbp',
  'silverpine',
  'westgatebp',
];

export function addProducers(chain: Chain): void {
  for (const producer of PRODUCERS) {
    addSystemAccount(chain, producer);
    const url = `https://${producer}.example`;
    // The producers share one key; the name and the host in the URL are what differ.
    const data = { producer, producer_key: PRODUCER_KEY, url, location: 0 };
    chain.execute('eosio', 'regproducer', data, producer);
  }
}
