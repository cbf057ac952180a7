import { expect, test } from 'vitest';
import { nftSummary } from './responseSchemas';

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
