import { expect, test } from 'vitest';
import {
  EVM_CHAIN_IDs,
  NETWORK_DICT,
  TAVRO_MAINNET_EVM_CHAIN_ID,
  TAVRO_TESTNET_EVM_CHAIN_ID,
} from './chains';

// The wallet finds a network by its display name, and by the chain id that a site requests.
test.each([
  ['display name', NETWORK_DICT.map(({ value }) => value)],
  [
    'chain id',
    [TAVRO_MAINNET_EVM_CHAIN_ID, TAVRO_TESTNET_EVM_CHAIN_ID, ...Object.values(EVM_CHAIN_IDs)],
  ],
])('no two networks have the same %s', (_, values) => {
  expect(values.filter((value, index) => values.indexOf(value) !== index)).toEqual([]);
});
