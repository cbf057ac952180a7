import { expect, test } from 'vitest';
import { nftSummary } from './responseSchemas';

test('an NFT without a template, which anybody can send, does not fail the summary', () => {
  const collections = [{ collection: { collection_name: 'gift' }, assets: '1' }];
  const read = (template: unknown) =>
    nftSummary.safeParse({ data: { collections, templates: [template], assets: '1' } }).data?.data;

  expect(read({ collection_name: 'gift', template_id: null, assets: '1' })).toMatchObject({
    collections,
    templates: [],
  });
  expect(read({ collection_name: 'gift', template_id: 7, assets: '1' })).toBeUndefined();
});
