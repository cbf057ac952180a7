import { expect, test } from 'vitest';
import type { ZodType } from 'zod';
import { erc20Balances } from '../evm/explorerResponses';
import {
  chart,
  markets,
  nftSummary,
  openCoins,
  tokenList,
  validatorNames,
} from './responseSchemas';

const pair = { bid_token: { code: 'NVX' }, ask_token: { code: 'QVB' } };
const token = { address: `0x${'12'.repeat(20)}`, symbol: 'USDC', type: 'ERC-20' };

test.each<[string, ZodType, response: unknown, read: unknown]>([
  ['a pair of the exchange', markets, { data: [pair] }, { data: [pair] }],
  ['a price as a string', chart, { data: [{ time: 7, close: '2.5' }] }, { data: [{ close: 2.5 }] }],
  ['a balance from an older explorer', erc20Balances, [{ token, value: '7' }], [{ value: '7' }]],
])('%s can be read', (_, schema, response, read) => {
  expect(schema.safeParse(response).data).toMatchObject(read as object);
});

test('the NFT summary can be read if an asset has no template, but not if its only template id is a number', () => {
  const collections = [{ collection: { collection_name: 'gift' }, assets: '1' }];
  const readSummary = (template: unknown) =>
    nftSummary.safeParse({ data: { collections, templates: [template], assets: '1' } }).data?.data;

  expect(readSummary({ collection_name: 'gift', template_id: null, assets: '1' })).toMatchObject({
    collections,
    templates: [],
  });
  expect(readSummary({ collection_name: 'gift', template_id: 7, assets: '1' })).toBeUndefined();
});

test.each([
  ['coins', openCoins, '{}'],
  ['coins with false networks', openCoins, `{"coin":"A","wallets":[${'1,'.repeat(99)}1]}`],
  ['tokens', tokenList, '{"symbol":"A"}'],
])(
  'a list of a million false %s does not freeze the app',
  (_, schema, entry) => {
    const count = Math.round(1_000_000 / entry.split(',1').length);
    const list = `[{"coin":"NVX","symbol":"NVX","wallets":[]}${`,${entry}`.repeat(count)}]`;
    const start = performance.now();
    expect(schema.parse(JSON.parse(list))[0]).toMatchObject({ coin: 'NVX' });
    // Without the limit it takes more than 10 s.
    expect(performance.now() - start).toBeLessThan(4000);
  },
  120_000,
);

test.each([
  ['pairs of the exchange', markets, (list: unknown[]) => ({ sync: 1, data: list })],
  ['names of validators', validatorNames, (list: unknown[]) => ({ validators: list })],
])(
  'half a million false %s do not freeze the app',
  (_, schema, wrap) => {
    const list = wrap([{ id: '1', name: 'A' }, ...Array(500_000).fill('1,2')]);
    const start = performance.now();
    schema.safeParse(list);
    // Without the limit it takes more than 3 s.
    expect(performance.now() - start).toBeLessThan(2000);
  },
  120_000,
);
