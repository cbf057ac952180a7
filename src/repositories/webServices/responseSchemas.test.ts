import { expect, test } from 'vitest';
import { nftSummary } from './responseSchemas';

test('the NFTs of an account can be read although one of them has no template', () => {
  const collections = [{ collection: { collection_name: 'gift' }, assets: '1' }];
  const readSummary = (template: unknown) =>
    nftSummary.safeParse({ data: { collections, templates: [template], assets: '1' } }).data?.data;

  expect(readSummary({ collection_name: 'gift', template_id: null, assets: '1' })).toMatchObject({
    collections,
    templates: [],
  });
  expect(readSummary({ collection_name: 'gift', template_id: 7, assets: '1' })).toBeUndefined();
});
