/*
 * Guards the hand-kept tables of network names against drifting apart. Each entry of
 * `NETWORK_DICT` is checked against the family lists, the main and test tables and the EVM
 * configurations.
 */
import { expect, test } from 'vitest';
import {
  EVM_CHAINS,
  EVM_MAINNET_CHAINS,
  EVM_TESTNET_CHAINS,
  NETWORK_DICT,
  NORVIX_CHAINS,
  TAVRO_CHAINS,
  TEST_CHAINS,
} from '@/types/chains';
import { EVM_CHAINS_CONFIGS } from './evmChains';

test.each(NETWORK_DICT)('the tables agree on $key', ({ key, value }) => {
  const families = [NORVIX_CHAINS, TAVRO_CHAINS, EVM_CHAINS].filter((names) => names.includes(key));
  // A name in two families, or in none, fails here.
  expect(families).toHaveLength(1);
  expect(NETWORK_DICT.filter((entry) => entry.value === value)).toHaveLength(1);

  const config = Object.values(EVM_CHAINS_CONFIGS).find(({ name }) => name === key);
  // Norvix and Tavro networks must not have an EVM configuration.
  if (!EVM_CHAINS.includes(key)) expect(config).toBeUndefined();
  else {
    const isTest = TEST_CHAINS.includes(key);
    // An EVM network belongs to exactly one of the two tables.
    expect(EVM_MAINNET_CHAINS[key]).toBe(isTest ? undefined : value);
    expect(EVM_TESTNET_CHAINS[key]).toBe(isTest ? value : undefined);
    expect(config?.label).toBe(value);
  }
});

test('with test networks hidden, five networks remain', () => {
  const shown = NETWORK_DICT.filter(({ key }) => !TEST_CHAINS.includes(key));
  expect(shown.map(({ value }) => value)).toEqual([
    'NVX Network',
    'Tavro',
    'Tavro L2',
    'Ethereum',
    'Optimism',
  ]);
});
