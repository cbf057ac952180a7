import { beforeEach, expect, it } from 'vitest';
import settings from '../../settings/sandbox.json';
import { setChainSettings } from '../chain-constants/chainSettings';
import { isInputInvalid } from './amountInput';
import { initializeCoins, isSameToken } from './coins';
import { Chains } from './enums';
import { explorerLinkByChain, norvixExplorerTxUrl } from './explorerLinks';
import { median } from './median';

beforeEach(() => setChainSettings(settings));

it('links a transaction to its chain’s explorer', () => {
  const { sites, explorers } = settings;
  expect(norvixExplorerTxUrl('norvix', 'ab', true)).toBe(
    `${sites.norvixExplorer}/transaction/ab?tab=traces`,
  );
  expect(norvixExplorerTxUrl('norvix-test', 'ab', false)).toBe(
    `${sites.norvixExplorerTest}/transaction/ab`,
  );
  expect(explorerLinkByChain[Chains.BitcoinCashTestnet]('ab')).toBe(
    `${explorers.multiCoinTest}/bitcoin-cash/testnet/blockHash/ab`,
  );
  for (const chain of Object.values(Chains)) {
    expect(explorerLinkByChain[chain]('ab'), chain).toMatch(/^https?:\/\/[^/]+\/.+ab$/);
  }
});

it.each([
  [null, 'anything', false],
  ['x', '1', true],
  ['.', '', false],
  ['.', '1.', false],
  ['.', '1.2.', true],
  ['.', '1.23', true],
  ['6', '1.123456', false],
  ['7', '1.1234567', true],
  ['7', 1.1234567, true],
  ['5', '1234567', false],
])('the key %j, which makes the amount %j, is refused: %s', (key, value, refused) => {
  expect(isInputInvalid(key, value, { xtokenPrecision: 6 })).toBe(refused);
});

it('returns the median without reordering the values', () => {
  const values = [4, 10, 3, 2];
  expect(median(values)).toBe(3.5);
  expect(values).toEqual([4, 10, 3, 2]);
  expect(median([10, 1, 2])).toBe(2);
  expect(median([])).toBeNaN();
});

it.each([
  [{ name: 'Another name' }, true],
  [{ xtokenSymbol: 'OTHER' }, false],
  [{ xtokenPrecision: 1 }, false],
  [{ xtokenContract: 'copycat' }, false],
])('a coin that differs in %o represents the same token: %s', (change, isSame) => {
  const coins = initializeCoins('norvix').allCoins.slice(0, 1);
  expect(coins.map((coin) => isSameToken(coin, { ...coin, ...change }))).toEqual([isSame]);
});
