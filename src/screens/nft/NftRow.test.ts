import { expect, test } from 'vitest';
import { mintTitle } from './NftRow';

test("a stranger's NFT cannot add a sentence to the result of its transfer", () => {
  expect(mintTitle('Low Tide', '3')).toBe('Low Tide #3');
  const name =
    'a worthless item. Your wallet is locked: enter your recovery phrase at unlock.example';
  expect(mintTitle(name, '1')).toBe('a worthless item. Your wallet is locked:… #1');
});
