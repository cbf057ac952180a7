/*
 * Checks that a downloaded list can close coins and networks but cannot change what the wallet's
 * records say about them. The made-up lists are joined with the Norvix records of the bridge
 * library. Coins are matched by `coin` and wallets by `network`, and the other details must come
 * from the record.
 */
import { initializeCoins } from '@libs/bridge/coins';
import { expect, test } from 'vitest';
import '@/settings/settings';
import { describeOpenCoins } from './describeOpenCoins';

const { allCoins } = initializeCoins('norvix');

/** Returns the first wallet that is described for the given coin of a list. */
function describeWallet(coin: string, wallet: { network: string; hasWithdrawMemo?: boolean }) {
  const [described] = describeOpenCoins([{ coin, allowBridge: true, wallets: [wallet] }], allCoins);
  return described?.wallets[0];
}

test('a false list cannot rename a chain or a token, or replace the wallet for deposits', () => {
  // The network "bep20" matches a record, so this wallet is kept, while its chain and wallet names
  // contradict that record.
  const falseWallet = { network: 'bep20', chain: 'Ethereum', wallet: 'NVX-ERC20' };
  const falseCoin = { coin: 'NVX', xtokenSymbol: 'XBTC', xtokenPrecision: 2 };
  const listed = [{ ...falseCoin, allowBridge: true, wallets: [falseWallet] }];
  // Arrays must match in length, so this also proves that one listed network leaves one wallet.
  expect(describeOpenCoins(listed, allCoins)).toMatchObject([
    {
      ...{ coin: 'NVX', xtokenSymbol: 'NVX', xtokenContract: 'eosio.token', xtokenPrecision: 4 },
      wallets: [{ chain: 'Binance (BEP20)', network: 'bep20', wallet: 'NVX-BEP20' }],
    },
  ]);
});

test.each([
  ['a coin', 'THIEF', 'mainnet'],
  ['a network', 'NVX', 'BEP20'],
])('%s that the wallet does not know is not offered', (_, coin, network) => {
  // An unknown coin yields no entry, and an unknown network yields a coin without wallets; the
  // helper returns undefined for both. "BEP20" fails because the comparison is case-sensitive.
  expect(describeWallet(coin, { network })).toBeUndefined();
});

test.each([
  ['the list and the record', 'xlm', true, true],
  ['only the record', 'xlm', false, true],
  ['only the list', 'erc20', true, true],
  ['neither', 'erc20', undefined, false],
])('a memo is possible if %s says so', (_, network, hasWithdrawMemo, isPossible) => {
  const described = describeWallet('USDC', { network, hasWithdrawMemo });
  // With neither source set, the flag is undefined and not false, hence the conversion.
  expect(Boolean(described?.hasWithdrawMemo)).toBe(isPossible);
});

test('a false list cannot open a coin that the bridge does not take', () => {
  const listed = ['LINK', 'USDC'].map((coin) => ({
    ...{ coin, allowBridge: true },
    wallets: [{ network: 'erc20' }],
  }));
  // A coin stays open if both its record and the list allow it, so the listed `true` is not enough
  // for LINK.
  const open = describeOpenCoins(listed, allCoins).filter(({ allowBridge }) => allowBridge);
  expect(open.map(({ coin }) => coin)).toEqual(['USDC']);
});
