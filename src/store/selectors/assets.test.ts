import { expect, test } from 'vitest';
import type { AccountAsset, TokenListEntry } from '@/types/assets';
import type { ChainName } from '@/types/chains';
import { ETokenType } from '@/types/enums';
import { setActiveAssetActionCreator } from '../activeAsset/actions';
import type { AssetId } from '../activeAsset/state';
import type { Action } from '../createAction';
import { setEnabledCoinsActionCreator } from '../enabledCoins/actions';
import { setEntryAttemptActionCreator } from '../entryAttempts/actions';
import {
  setAvailableCurrenciesActionCreator,
  setCurrentCurrencyActionCreator,
} from '../settings/actions';
import {
  setStakeQuantityActionCreator,
  setStakeQuantityUpdateStatusActionCreator,
  setUnstakeInfoActionCreator,
} from '../staking/actions';
import type { RootState } from '../state';
import { setAccountAssetsActionCreator, setAllTokensActionCreator } from '../tokens/actions';
import {
  activeAssetMarketToken,
  activeAssetTokenSelector,
  activeCoinSelector,
  activeCoinWalletByChainSelector,
} from './activeAsset';
import { activeAssetTotalBalanceSelector } from './activeAssetTexts';
import {
  currentAssetTotalBalanceInCurrentCurrencySelector,
  currentAssetTotalBalanceSelector,
} from './assetRowTexts';
import { assetsTokensSelector, highestBalanceAssetSelector, totalBalanceSelector } from './assets';
import { selectNetwork, stateAfter } from './testState';

const listed = (
  symbol: string,
  account: string | undefined,
  usd: number,
  rank?: number,
): TokenListEntry => ({
  symbol,
  account,
  rank,
  metadata: { name: `${symbol} coin`, logo: ' https://logo ' },
  supply: { precision: 4 },
  price: { usd, change_24hr: 1, marketcap_usd: 1e6, volume_usd_24h: 1e4 },
});
const held = (symbol: string, contract: string, amount: string, decimals = 4): AccountAsset => ({
  symbol,
  contract,
  amount,
  decimals,
});
const inCurrency = (code: string, rate: number) => [
  setCurrentCurrencyActionCreator(code),
  setAvailableCurrenciesActionCreator({ USD: 1, [code]: rate }),
];
const refund = { owner: 'alice', request_time: '', requestTime: '2026-03-01T00:00:00' };

/** Returns for each row its name, its contract, and its total as an amount and as a value. */
const shown = (state: RootState) =>
  assetsTokensSelector(state).map((row) => [
    row.name ?? row.symbol,
    row.contract,
    currentAssetTotalBalanceSelector(state, row),
    currentAssetTotalBalanceInCurrentCurrencySelector(state, row),
  ]);

const norvixWallet = [
  ...inCurrency('EUR', 0.8),
  setAllTokensActionCreator([
    listed('QVB', 'qvb.token', 1),
    listed('XBTC', 'lookalike', 9),
    listed('XBTC', 'xtokens', 50_000),
    listed('NVX', 'eosio.token', 0.02),
  ]),
  setAccountAssetsActionCreator([
    held('XBTC', 'lookalike', '50000'),
    held('NVX', 'eosio.token', '10000000'),
    held('XBTC', 'xtokens', '100000', 8),
  ]),
  setStakeQuantityActionCreator({ quantity: '1505', decimals: 1 }),
  setUnstakeInfoActionCreator({ ...refund, quantity: '145', decimals: 1 }),
];

const wallets: Record<string, [ChainName, Action[], rows: unknown[][], total: string]> = {
  'Norvix lists all known tokens, adds the stake to NVX, and gives imitations no price': [
    'norvix',
    norvixWallet,
    [
      ['XBTC coin', 'xtokens', '0.001 XBTC', '€40.00'], // 0.001 × 50,000 × 0.8
      ['NVX coin', 'eosio.token', '1,165 NVX', '€18.64'], // (1000 + 150.5 + 14.5) × 0.02 × 0.8
      ['XBTC', 'lookalike', '5 XBTC', '€0.00'],
      ['QVB coin', 'qvb.token', '0 QVB', '€0.00'],
    ],
    '€58.64', // 40 + 18.64
  ],
  'Norvix lists NVX with its stake even if there is no balance': [
    'norvix-test',
    [
      setAllTokensActionCreator([listed('QVB', 'qvb.token', 1), listed('NVX', 'eosio.token', 2)]),
      setStakeQuantityActionCreator({ quantity: '10', decimals: 0 }),
    ],
    [
      ['NVX coin', 'eosio.token', '10 NVX', '$20.00'],
      ['QVB coin', 'qvb.token', '0 QVB', '$0.00'],
    ],
    '$20.00',
  ],
  'Tavro lists its token for each chain, and adds the stake to the P-Chain': [
    'tavro',
    [
      ...inCurrency('JPY', 150),
      setAllTokensActionCreator([listed('TAVRO', undefined, 2.5), listed('ZRD', undefined, 9)]),
      setAccountAssetsActionCreator([
        { symbol: 'TAVRO', chain: 'X', amount: '1500000001', decimals: 9 },
        { symbol: 'TAVRO', chain: 'P', amount: '0', decimals: 9 },
        { symbol: 'TAVRO', chain: 'C', amount: '123456789123456789', decimals: 18 },
      ]),
      setStakeQuantityActionCreator({ quantity: '2000000000000', decimals: 9 }),
    ],
    [
      ['Tavro P-Chain', undefined, '2,000 TAVRO', '¥750,000'], // 2000 × 2.5 × 150
      ['Tavro X-Chain', undefined, '1.5 TAVRO', '¥563'], // 1.5 × 375
      ['Tavro C-Chain', undefined, '0.123456 TAVRO', '¥46.3'], // 0.1234… × 375 = 46.296…
    ],
    '¥750,609', // 750,000 + 562.5… + 46.296…
  ],
  'an EVM network lists the tokens that are held, and gives unknown ones no name and no price': [
    'ethereum',
    [
      setAllTokensActionCreator([listed('ETH', undefined, 2500), listed('ZRD', '0xa', 0.4)]),
      setAccountAssetsActionCreator([
        {
          symbol: 'ETH',
          chain: 'ethereum',
          decimals: 18,
          tokenType: ETokenType.Native,
          amount: '1000000000000000001',
        },
        held('ETH', '0xfake', '7', 0),
        held('ZRD', '0xa', '123456789012', 8),
      ]),
    ],
    [
      ['ETH coin', undefined, '1 ETH', '$2,500.00'],
      ['ZRD coin', '0xa', '1,234.56789 ZRD', '$493.83'], // × 0.4 = 493.827…
      ['ETH', '0xfake', '7 ETH', '$0.00'],
    ],
    '$2,993.83',
  ],
  'the value of a token without decimals still has cents': [
    'norvix',
    [
      setAllTokensActionCreator([listed('CARD', 'cards', 0.4)]),
      setAccountAssetsActionCreator([held('CARD', 'cards', '3', 0)]),
    ],
    [['CARD coin', 'cards', '3 CARD', '$1.20']],
    '$1.20',
  ],
  'a wallet without data lists nothing': ['sepolia', [], [], '$0.00'],
};

test.each(Object.entries(wallets))('%s', (_name, [network, actions, rows, total]) => {
  selectNetwork(network);
  const state = stateAfter(actions);
  expect(shown(state)).toEqual(rows);
  expect(totalBalanceSelector(state)).toBe(total);
});

test.each([
  ['ethereum', '2534567890123456789012', '2,534.56789', '2,534.567890123456789012'],
  ['ethereum', '5000000000000000001', '5', '5.000000000000000001'],
  ['ethereum', '123456789012', '0.000000123456', '0.000000123456789012'],
  ['ethereum', '0', '0', '0'],
  // The other two chains of Tavro have only nine decimals.
  ['tavro', '1234567890123456789', '1.234567', '1.23456789'],
] as const)(
  'on %s, the amount %s is %s in a row and %s on its page',
  (network, amount, row, page) => {
    selectNetwork(network);
    const id = { symbol: 'COIN', chain: network === 'tavro' ? 'C' : network };
    const state = stateAfter([
      setAllTokensActionCreator([listed('COIN', undefined, 1)]),
      setAccountAssetsActionCreator([{ ...id, decimals: 18, amount }]),
      setActiveAssetActionCreator(id),
    ]);
    expect(shown(state).map(([, , amountText]) => amountText)).toContain(`${row} COIN`);
    expect(activeAssetTotalBalanceSelector(state)).toBe(`${page} COIN`);
  },
);

test('assets are sorted by value, then by amount, trusted contract and rank', () => {
  selectNetwork('norvix');
  const state = stateAfter([
    setAllTokensActionCreator([
      listed('UNRANKED', 'any', 1, 0),
      listed('SECOND', 'any', 1, 2),
      listed('FIRST', 'other', 1, 1),
      listed('TRUSTED', 'xtokens', 1, 9),
      listed('TEN', 'any', 10, 9),
      listed('ALSOTEN', 'any', 5, 1),
      listed('MANY', 'any', 0, 9),
    ]),
    setAccountAssetsActionCreator([
      held('UNLISTED', 'qvb.token', '0'),
      held('FEWER', 'any', '50000'),
      held('MANY', 'any', '70000'),
      held('ALSOTEN', 'any', '20000'),
      held('TEN', 'any', '10000'),
      held('SECOND', 'any', '0'),
    ]),
  ]);
  expect(assetsTokensSelector(state).map(({ symbol }) => symbol)).toEqual([
    'TEN',
    'ALSOTEN', // assets with equal values have the order of the token list
    'MANY',
    'FEWER',
    'TRUSTED',
    'UNLISTED',
    'FIRST',
    'SECOND',
    'UNRANKED',
  ]);
  expect(highestBalanceAssetSelector(state)?.symbol).toBe('TEN');
});

test('while no exchange rate is known, tokens have a price only in US dollars', () => {
  selectNetwork('norvix');
  const loaded = stateAfter([
    setAllTokensActionCreator([listed('NVX', 'eosio.token', 2)]),
    setAccountAssetsActionCreator([held('NVX', 'eosio.token', '10000')]),
  ]);
  expect([...shown(loaded), totalBalanceSelector(loaded)]).toEqual([
    ['NVX coin', 'eosio.token', '1 NVX', '$2.00'],
    '$2.00',
  ]);
  const inFrancs = stateAfter([setCurrentCurrencyActionCreator('CHF')], loaded);
  expect([...shown(inFrancs), totalBalanceSelector(inFrancs)]).toEqual([
    ['NVX coin', 'eosio.token', '1 NVX', '0.00 CHF'],
    '0.00 CHF',
  ]);
});

test('a row remains the same object until something that it shows changes', () => {
  selectNetwork('norvix');
  const before = stateAfter([
    setAllTokensActionCreator([listed('NVX', 'eosio.token', 2), listed('QVB', 'qvb.token', 1)]),
    setAccountAssetsActionCreator([held('NVX', 'eosio.token', '10000')]),
  ]);
  const rows = assetsTokensSelector(before);
  const unrelated = [
    setEntryAttemptActionCreator({ attemptsCount: 1 }),
    setStakeQuantityUpdateStatusActionCreator('pending'),
  ];
  expect(assetsTokensSelector(stateAfter(unrelated, before))).toBe(rows);
  const paid = setAccountAssetsActionCreator([held('NVX', 'eosio.token', '9000')]);
  const [nvx, qvb] = assetsTokensSelector(stateAfter([paid], before));
  expect(nvx?.amount).toBe('9000');
  expect(qvb).toBe(rows[1]);
});

const coin = { coin: 'BTC', xtokenSymbol: 'XBTC', xtokenContract: 'xtokens', xtokenPrecision: 8 };
const wallet = { chain: 'Bitcoin', network: 'btc' };

test.each<[string, AssetId | undefined, object, isBridged: boolean]>([
  [
    'a held token',
    { symbol: 'XBTC', contract: 'xtokens' },
    {
      amount: '100000',
      decimals: 8,
      name: 'XBTC coin',
      price: 40_000,
      currentCurrencyAmount: { currency: 'EUR', amount: '4000000000' }, // 40.00000000
    },
    true,
  ],
  [
    'a listed token without a balance',
    { symbol: 'QVB', contract: 'qvb.token' },
    {
      amount: '0',
      decimals: 4,
      name: 'QVB coin',
      price: 0.8,
      currentCurrencyAmount: { currency: 'EUR', amount: '0' },
    },
    false,
  ],
  [
    'an imitation',
    { symbol: 'XBTC', contract: 'lookalike' },
    { amount: '50000', decimals: 4, name: undefined, price: 0 },
    false,
  ],
  ['no asset', undefined, { symbol: '', amount: '0', decimals: 0, price: 0 }, false],
])(
  'the active asset is returned with its market data and its bridge coin: %s',
  (_name, asset, expected, isBridged) => {
    selectNetwork('norvix');
    const state = stateAfter([
      ...norvixWallet,
      setEnabledCoinsActionCreator([{ ...coin, wallets: [wallet] }]),
      ...(asset ? [setActiveAssetActionCreator(asset)] : []),
    ]);
    expect(activeAssetTokenSelector(state)).toMatchObject({ ...asset, ...expected });
    expect(activeAssetMarketToken(state)?.name).toBe(activeAssetTokenSelector(state).name);
    expect(activeCoinSelector(state)?.coin).toBe(isBridged ? 'BTC' : undefined);
    expect(activeCoinWalletByChainSelector('Bitcoin')(state)).toBe(
      activeCoinSelector(state)?.wallets[0],
    );
  },
);
