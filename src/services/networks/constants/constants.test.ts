/*
 * Compares the constants of networks from all three families with literal values and with the
 * endpoint list. The instances are created once and shared by the tests. The NFT URLs also depend
 * on the global `constants` of the chain client, which one test switches and then restores.
 */
import { constants as shared } from '@libs/chain-constants/constants';
import { expect, test } from 'vitest';
import { settings } from '@/settings/settings';
import * as endpoints from '../endpoints';
import { EVMConstants } from './evmConstants';
import { NorvixConstants } from './norvixConstants';
import { TavroConstants } from './tavroConstants';

const constantsOf = {
  norvix: new NorvixConstants('norvix'),
  'norvix-test': new NorvixConstants('norvix-test'),
  tavro: new TavroConstants('tavro'),
  'tavro-test': new TavroConstants('tavro-test'),
  tavrol2: new EVMConstants('tavrol2'),
  'optimism-sepolia': new EVMConstants('optimism-sepolia'),
  sepolia: new EVMConstants('sepolia'),
};

// The Tavro and EVM networks keep their order of accounts under one store key, while the two
// Norvix networks have separate keys.
test.each([
  // network, native token, its decimals, EVM chain id, store key of the order of accounts, name of their list in the push profile
  ['norvix', 'NVX_eosio.token', 4, '0', 'authSequence', 'nvx-accounts'],
  ['norvix-test', 'NVX_eosio.token', 4, '0', 'authSequenceTestnet', 'nvx-testnet-accounts'],
  ['tavro', 'TAVRO_undefined_P', 9, '381931', 'authSequenceTavro', 'tavro-accounts'],
  ['tavro-test', 'TAVRO_undefined_P', 9, '381932', 'authSequenceTavro', 'tavro-accounts'],
  ['tavrol2', 'ETH_undefined_tavrol2', 18, '1750', 'authSequenceTavro', 'tavrol2-accounts'],
  ['sepolia', 'SETH_undefined_sepolia', 18, '11155111', 'authSequenceTavro', 'sepolia-accounts'],
] as const)('%s has its own constants', (network, token, decimals, chainId, order, profile) => {
  const constants = constantsOf[network];
  expect([
    constants.STORE_TOKEN_ID,
    constants.TOKEN_PRECISION,
    constants.EVM_CHAIN_ID,
    constants.AUTH_SEQUENCE_STORE_KEY,
    constants.CLEVERTAP_PROFILE_ACCOUNTS_KEY,
  ]).toEqual([token, decimals, chainId, order, profile]);
});

test('test networks of every family use the test services', () => {
  // One test network per family is enough, because these getters are inherited from
  // `ConstantsCommon` and choose by `isMainnet` alone.
  for (const network of ['norvix-test', 'tavro-test', 'optimism-sepolia'] as const) {
    const constants = constantsOf[network];
    expect([constants.CHARTS_URL, constants.DEX_MARKETS_URL, constants.NORVIX_FOREX_URL]).toEqual([
      endpoints.DEX_CHARTS_TESTNET_URL,
      endpoints.DEX_MARKETS_TESTNET_URL,
      endpoints.NORVIX_TESTNET_FOREX_URL,
    ]);
    expect(constants.TAVRO_PAY_ONRAMP_URL).toBe(endpoints.TAVRO_PAY_ONRAMP_DEV_URL);
    // The network name occurs twice in this URL, in the path and in the token's name, and both
    // must change together.
    expect(constants.SOVEK_QOR_TOKEN_URL).toMatch(
      /\/norvix-test\/tokens\/QOR-norvix-test-xtokens$/,
    );
  }
  // Tavro L2 is a main network, so its price of QOR comes from `norvix`.
  expect(constantsOf.tavrol2.SOVEK_QOR_TOKEN_URL).toMatch(/\/norvix\/tokens\/QOR-norvix-xtokens$/);
});

test('one explorer shows addresses of the X and P chains, and another one those of the C-Chain', () => {
  expect(
    ['P', 'X', 'C'].map((chain) => constantsOf.tavro.tavroExplorerAccountUrlByChain(chain)),
  ).toEqual([
    endpoints.TAVRO_MAINNET_EXPLORER_P_ACCOUNT_URL,
    endpoints.TAVRO_MAINNET_EXPLORER_X_ACCOUNT_URL,
    endpoints.TAVROSCAN_MAINNET_ACCOUNT_URL,
  ]);
  expect(constantsOf.tavrol2.EXPLORER_ACCOUNT_URL).toBe(
    `${settings.evm.tavrol2.explorer}/address/`,
  );
});

test('each EVM network has its own list of tokens that are shown first', () => {
  const first = (name: 'tavrol2-test' | 'sepolia' | 'optimism-sepolia' | 'optimism') =>
    new EVMConstants(name).ORDERED_PRIORITY_TOKENS;
  // Tavro L2 has a fixed list, while the other EVM networks put just their native token first.
  expect([
    first('tavrol2-test'),
    first('sepolia'),
    first('optimism-sepolia'),
    first('optimism'),
  ]).toEqual([['ETH', 'ZRD'], ['SETH'], ['OETH'], ['ETH']]);
});

test('the URLs for NFTs follow the network that the chain client uses', () => {
  const before = shared.CHAIN;
  const urls = (['norvix', 'norvix-test'] as const).map((network) => {
    // The object stays the one for `norvix`, and only the chain client changes. Two different URLs
    // show that the getter reads the API address at each access; a field would keep the first one,
    // and the set would have size 1.
    shared.initialize(network);
    return constantsOf.norvix.NFT_ASSETS_URL;
  });
  expect(new Set(urls).size).toBe(2);
  shared.initialize(before);
});

test('constants cannot be created for a network of another family', () => {
  // The cast gets the name past the compiler, so that the check in the base constructor is reached
  // at run time.
  const wrong = 'sepolia' as 'norvix';
  expect(() => new NorvixConstants(wrong)).toThrow(
    'Invalid chain name sepolia for selected blockchain NORVIX',
  );
});
