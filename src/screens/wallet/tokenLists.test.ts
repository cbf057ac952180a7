/*
 * Checks which tokens of a wallet are listed: on the home screen, for an action, and by a search.
 * The first two kinds are tested against the network that `selectNetwork` has chosen, so these
 * tests select one before they ask for a list. The records come from `asset`, and where contracts
 * or chains matter the results are compared as short labels.
 */
import { expect, test } from 'vitest';
import { isTokenFound } from '@/components/tokens/isTokenFound';
import { getShownAssets } from '@/components/tokens/shownAssets';
import { selectNetwork } from '@/store/selectors/testState';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import type { ChainName } from '@/types/chains';
import { ETokenActionTypes } from '@/types/routes';
import { getEligibleTokens } from './eligibleTokens';

const { send, receive, crossChainSwapSource, crossChainSwapDestination } = ETokenActionTypes;

type AssetFields = Pick<WalletAsset, 'symbol'> & Partial<WalletAsset>;

/**
 * The given fields are spread last, so they win over the defaults, and a record names only what
 * its test depends on.
 */
const asset = (fields: AssetFields): WalletAsset => ({
  amount: '0',
  decimals: 4,
  rank: 1,
  price: 0,
  priceChangePercent: 0,
  currentCurrencyAmount: '0',
  totalStakingAmount: '0',
  ...fields,
});

/**
 * NVX has an amount of 0 but a stake of 1, which counts as a balance. The second XBTC shares only
 * its symbol with the first and is shown for its amount of 5, while MINT has nothing and is left
 * out of both lists.
 */
const norvix = [
  { symbol: 'NVX', contract: 'eosio.token', totalStakingAmount: '1' },
  { symbol: 'XBTC', contract: 'xtokens' },
  { symbol: 'XBTC', contract: 'lookalike', amount: '5' },
  { symbol: 'MINT', contract: 'norvixmint' },
].map(asset);
const tavro = [
  { symbol: 'TAVRO', chain: 'X', amount: '1' },
  { symbol: 'TAVRO', chain: 'P' },
  { symbol: 'TAVRO', chain: 'C' },
  { symbol: 'ART', chain: 'X' },
].map(asset);

/**
 * A symbol alone is ambiguous here, as XBTC occurs twice and TAVRO three times. The contract tells
 * the first apart, the chain the second.
 */
const labelsOf = (assets: readonly WalletAsset[]) =>
  assets.map(({ symbol, contract, chain }) => [symbol, contract ?? chain].join(' '));

test.each<[ChainName, WalletAsset[], shown: string[], withBalance: string[]]>([
  [
    'norvix',
    norvix,
    ['NVX eosio.token', 'XBTC xtokens', 'XBTC lookalike'],
    ['NVX eosio.token', 'XBTC lookalike'],
  ],
  ['tavro', tavro, ['TAVRO X', 'TAVRO P', 'TAVRO C'], ['TAVRO X']],
])(
  'a %s wallet also shows well-known tokens without a balance, unless the user hides them',
  (network, assets, shown, withBalance) => {
    selectNetwork(network);
    const labelsIf = ({ isZeroBalanceHidden }: { isZeroBalanceHidden: boolean }) =>
      labelsOf(getShownAssets(assets, isZeroBalanceHidden));
    expect(labelsIf({ isZeroBalanceHidden: false })).toEqual(shown);
    expect(labelsIf({ isZeroBalanceHidden: true })).toEqual(withBalance);
  },
);

test('the user can choose only tokens that an action is possible for', () => {
  selectNetwork('norvix');
  expect(getEligibleTokens(norvix, send)).toEqual(norvix);
  selectNetwork('tavro');
  // The chain stays 'C' throughout, so the lists differ only by action: sending leaves out TAVRO
  // on P, and the destination of a swap leaves out TAVRO on C itself.
  const tokensFor = (action: ETokenActionTypes) => labelsOf(getEligibleTokens(tavro, action, 'C'));
  expect(tokensFor(send)).toEqual(['TAVRO X', 'TAVRO C', 'ART X']);
  expect(tokensFor(receive)).toEqual(labelsOf(tavro));
  expect(tokensFor(crossChainSwapSource)).toEqual(labelsOf(tavro));
  expect(tokensFor(crossChainSwapDestination)).toEqual(['TAVRO X', 'TAVRO P', 'ART X']);
});

test('tokens are found by name and by symbol', () => {
  const tokens = [{ symbol: 'XETH', name: 'Ethereum' }, { symbol: 'NVX' }].map(asset);
  const found = (query: string) =>
    tokens.filter((token) => isTokenFound(token, query)).map(({ symbol }) => symbol);
  // An empty query matches everything, but a single blank is searched for as it stands and matches
  // nothing. NVX has no name, so the search must cope with that too.
  expect(['eThEr', 'nv', '', ' '].map(found)).toEqual([['XETH'], ['NVX'], ['XETH', 'NVX'], []]);
});
