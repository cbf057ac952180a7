import { expect, test } from 'vitest';
import type { NftInventoryPrice, NftTemplateRecord } from '@/types/nft';
import {
  resetNFTAssetsActionCreator,
  setAssetHistoryActionCreator,
  setCollectionActivityPageActionCreator,
  setCollectionItemsActionCreator,
  setCollectionItemsSortActionCreator,
  setNFTActiveAssetActionCreator,
  setNFTActiveCollectionActionCreator,
  setNFTActiveTemplateActionCreator,
  setNFTCollectionsActionCreator,
  setNFTInventoryActionCreator,
  setTemplateAssetsActionCreator,
} from '../nft/actions';
import { setAllTokensActionCreator } from '../tokens/actions';
import {
  nftActiveAssetHistorySelector,
  nftActiveAssetSelector,
  nftActiveCollectionActivitySelector,
  nftActiveCollectionDetailsSelector,
  nftActiveCollectionSelector,
  nftActiveTemplateSelector,
  nftBalanceSelector,
  nftCollectionItemsSortAndOrderSelector,
  nftCollectionItemsSortedSelector,
  nftCollectionWithStatusesSelector,
} from './nft';
import { buildPriceWithPrecision } from './nftPrices';
import { selectNetwork, stateAfter } from './testState';

const collection = (name: string) => ({ collection_name: name, name });
const price = (symbol: string, median: number, precision = 6): NftInventoryPrice => ({
  token_symbol: symbol,
  token_contract: 'xtokens',
  token_precision: precision,
  suggested_median: median,
});

test.each([
  [125, 2, 1.25],
  ['0', 4, 0],
  [0, 4, undefined],
  [125, 0, undefined],
  [undefined, 2, undefined],
  ['many', 2, undefined],
])('a price of %j with %s decimals is %s', (amount, precision, expected) => {
  expect(buildPriceWithPrecision(amount, precision)).toBe(expected);
});

test('collections have a price in XUSDC if there is one, and the NFT balance is the sum of these prices', () => {
  selectNetwork('norvix');
  const names = ['apes', 'birds', 'cats', 'dogs'];
  const state = stateAfter([
    setAllTokensActionCreator(
      Object.entries({ XUSDC: 1, XETH: 2500 }).map(([symbol, usd]) => ({
        symbol,
        account: 'xtokens',
        metadata: {},
        supply: { precision: 6 },
        price: { usd, change_24hr: 0, marketcap_usd: 0, volume_usd_24h: 0 },
      })),
    ),
    setNFTCollectionsActionCreator({
      templates: [],
      assets: '4',
      collections: names.map((name) => ({ collection: collection(name), assets: '1' })),
    }),
    setNFTInventoryActionCreator([
      { collection: collection('cats'), prices: [price('UNKNOWN', 900)] },
      { collection: collection('birds'), prices: [price('XETH', 20_000_000, 8)] },
      { collection: collection('apes'), prices: [price('XETH', 1), price('XUSDC', 12_100_000)] },
      { collection: collection('dogs'), prices: [] },
    ]),
  ]);
  const { collections } = nftCollectionWithStatusesSelector(state);
  expect(collections.map((entry) => [entry.collection.name, entry.price])).toEqual([
    ['apes', { amount: 12.1, symbol: 'XUSDC', precision: 6 }],
    ['birds', { amount: 0.2, symbol: 'XETH', precision: 8 }],
    ['cats', { amount: 0.0009, symbol: 'UNKNOWN', precision: 6 }],
    ['dogs', { amount: 0, symbol: 'XUSDC', precision: 4 }],
  ]);
  expect(nftBalanceSelector(state)).toBe(512.1); // 12.1 + 0.2 × 2500
});

const template = (id: string, name?: string, median?: number): NftTemplateRecord => ({
  template_id: id,
  immutable_data: { name },
  ...(median && {
    price: { suggested_median: median, token: { token_symbol: 'XUSDC', token_precision: 2 } },
  }),
});
const items = [
  template('20', 'birch', 200),
  template('3', 'Ash'),
  template('100', undefined, 100),
  template('5', 'élan', 200),
];

test.each([
  ['id', 'asc', ['3', '5', '20', '100']],
  ['id', 'desc', ['100', '20', '5', '3']],
  ['price', 'asc', ['3', '100', '20', '5']], // equal prices stay as they were
  ['price', 'desc', ['20', '5', '100', '3']],
  ['alphabetical', 'asc', ['100', '3', '20', '5']],
  ['alphabetical', 'desc', ['5', '20', '3', '100']],
  [undefined, undefined, ['20', '3', '100', '5']],
] as const)(
  'templates with the sort "%s" and the order "%s" are listed in the right order',
  (sort, order, ids) => {
    selectNetwork('norvix');
    const collectionName = 'constructor'; // a valid name
    const selector = nftCollectionItemsSortedSelector(collectionName);
    expect(selector(stateAfter([]))).toEqual({ list: [] });
    const state = stateAfter([
      setCollectionItemsActionCreator({ collectionName, items }),
      ...(sort ? [setCollectionItemsSortActionCreator({ collectionName, sort, order })] : []),
    ]);
    expect(selector(state).list.map((each) => each.template_id)).toEqual(ids);
    expect(nftCollectionItemsSortedSelector(collectionName)(state)).toBe(selector(state));
    expect(nftCollectionItemsSortAndOrderSelector(collectionName)(state)).toEqual({ sort, order });
  },
);

test('the selected NFTs are found by their ids, and are gone after the user has left the account', () => {
  selectNetwork('norvix');
  const sale = { sale_id: '1', price: '5', block_time: '', token_symbol: 'NVX', buyer: 'bruno' };
  const history = [{ ...sale, token_precision: 4 }];
  const state = stateAfter([
    setNFTCollectionsActionCreator({
      templates: [],
      assets: '1',
      collections: [{ collection: collection('trees'), assets: '1' }],
    }),
    setCollectionItemsActionCreator({ collectionName: 'trees', items }),
    setTemplateAssetsActionCreator({ templateId: '3', assets: [{ asset_id: '7' }] }),
    setAssetHistoryActionCreator({ assetId: '7', history }),
    setCollectionActivityPageActionCreator({ collectionName: 'trees', page: 2 }),
    setCollectionActivityPageActionCreator({ collectionName: 'other', page: 5 }),
    setNFTActiveCollectionActionCreator('trees'),
    setNFTActiveTemplateActionCreator('3'),
    setNFTActiveAssetActionCreator('7'),
  ]);
  const shown = (current: typeof state) => [
    nftActiveCollectionSelector(current),
    nftActiveTemplateSelector(current),
    nftActiveAssetSelector(current),
    nftActiveAssetHistorySelector(current),
    nftActiveCollectionActivitySelector(current).page,
    nftActiveCollectionDetailsSelector(current).activity?.page,
  ];
  expect(shown(state)).toEqual([collection('trees'), items[1], { asset_id: '7' }, history, 2, 2]);
  expect(shown(stateAfter([resetNFTAssetsActionCreator()], state))).toEqual([
    {},
    {},
    {},
    [],
    undefined,
    undefined,
  ]);
});
