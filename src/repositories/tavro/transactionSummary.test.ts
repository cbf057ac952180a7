import { BN } from '@libs/tavro-client/bn';
import { expect, test } from 'vitest';
import { type TavroOutput, TransactionSummary } from './transactionSummary';

const coins = (amount: number, ...addresses: string[]): TavroOutput => ({
  outputType: 1,
  assetID: 'coin',
  amount: String(amount),
  ...(addresses.length > 0 && { addresses }),
});
const nft = (...addresses: string[]) => ({ ...coins(0, ...addresses), outputType: 2, groupID: 7 });
const summaryOf = (spent: TavroOutput[], outputs: TavroOutput[]) =>
  new TransactionSummary({ inputs: spent.map((output) => ({ output })), outputs }, ['X-me'])
    .summary;

test.each([
  [
    'coins that return to the wallet as change are not part of the loss',
    [coins(10, 'me')],
    [coins(7, 'ann'), coins(3, 'me')],
    -7,
  ],
  [
    'a received amount has the address of its sender',
    [coins(9, 'ann'), coins(1, 'ann')],
    [coins(4, 'me')],
    4,
  ],
  ['an input without addresses is a loss', [coins(10)], [coins(10, 'ann')], -10],
])('%s', (_, spent, outputs, netChange) => {
  expect(summaryOf(spent, outputs).tokens).toEqual({
    coin: { amount: new BN(netChange), addresses: ['ann'] },
  });
});

test('a sent NFT has the addresses of the first output that has any, and a received one those of all inputs', () => {
  const sent = summaryOf([nft('me'), nft('me')], [nft(), nft('ann'), nft('bo')]);
  expect(sent.tokens).toEqual({});
  expect(sent.collectibles.sent).toEqual({
    assets: { coin: [nft('me'), nft('me')] },
    addresses: ['ann'],
  });
  const { received } = summaryOf([nft('ann'), nft('bo')], [nft('me')]).collectibles;
  expect(received).toEqual({ assets: { coin: [nft('me')] }, addresses: ['ann', 'bo'] });
});
