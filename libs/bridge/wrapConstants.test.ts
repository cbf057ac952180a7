/*
 * Checks which coins, wallets and service settings each network name selects.
 * `initializeConstants` builds its lookups on the coin sets of `initializeCoins`, so the first
 * group covers the sets and the second the values and lookups made from them. Both depend on the
 * chain settings, which are module state and must be set before a test calls either function.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import settings from '../../settings/sandbox.json';
import { setChainSettings } from '../chain-constants/chainSettings';
import { coinSets, initializeCoins } from './coins';
import { initializeConstants } from './wrapConstants';

beforeEach(() => setChainSettings(settings));

describe('initializeCoins', () => {
  const codes = (coins: { coin: string }[]) => coins.map(({ coin }) => coin).join(' ');

  // The columns are the network, its number of wallets over all coins, its number of enabled
  // coins, and the codes of its bridge coins in their exact order. "eos" has the coins of the test
  // network but fewer wallets.
  it.each([
    [
      'norvix',
      30,
      25,
      'NVX USDC ZRD TAVRO BTC ETH USDT EUROC XDC PAX PAXG LTC PYUSD LUNR XLM EOS DOGE ADA SOL XRP HBAR',
    ],
    ['norvix-test', 11, 16, 'USDC ZRD TAVRO BTC ETH USDT PAXG LTC LUNR XLM EOS HBAR'],
    ['eos', 2, 16, 'USDC ZRD TAVRO BTC ETH USDT PAXG LTC LUNR XLM EOS HBAR'],
  ])('returns the coins and wallets of the network %s', (chainName, wallets, enabled, bridge) => {
    const sets = initializeCoins(chainName);
    expect(sets.allCoins).toHaveLength(40);
    expect(sets.allCoins.flatMap((coin) => coin.wallets)).toHaveLength(wallets);
    expect(sets.allEnabledCoins).toHaveLength(enabled);
    expect(codes(sets.bridgeCoins)).toBe(bridge);
    // This list is the same for all three networks, so it is not a column of the table.
    expect(codes(sets.brimCoins)).toBe('NVX USDC ZRD BTC ETH DOGE');
  });

  it('refuses a coin with two wallets on one chain', () => {
    // The second BTC wallet has its own id but keeps the chain of the first, so only the repeated
    // chain can cause the error. Lookups by chain return the first match, so a duplicate would
    // never be found.
    const { allCoins } = initializeCoins('norvix');
    const doubled = allCoins.map((coin) => ({
      ...coin,
      wallets: coin.wallets.flatMap((wallet) =>
        coin.coin === 'BTC' ? [wallet, { ...wallet, wallet: 'BTC2' }] : [wallet],
      ),
    }));
    expect(() => coinSets(doubled)).toThrow('Coin BTC has duplicate chains in wallet');
  });
});

describe('initializeConstants', () => {
  it('returns the values of the main network only for "norvix"', () => {
    const main = initializeConstants('norvix');
    const other = initializeConstants('eos');
    expect(main).toMatchObject({
      CHAIN_ID: settings.norvix.norvix.chainId,
      COINS_URL: `${settings.sites.swap}/mainnet-coins.json`,
      WRAP_TABLES: { ADDRESSES: 'addresses2' },
    });
    // `CHAIN` keeps the name that was passed in, even though the other values fall back to those
    // of the test network.
    expect(other).toMatchObject({
      CHAIN: 'eos',
      CHAIN_ID: settings.norvix['norvix-test'].chainId,
      COINS_URL: `${settings.sites.swap}/testnet-coins.json`,
    });
  });

  it('finds a wallet only among the coins that the bridge accepts on this network', () => {
    const main = initializeConstants('norvix');
    const test = initializeConstants('norvix-test');

    const stellar = main.findBridgeCoinWallet('USDC', 'USDC-XLM');
    expect(stellar).toMatchObject({ xtokenSymbol: 'XUSDC', precision: 7, chain: 'Stellar' });
    // Each lookup merges coin and wallet into a new object, so the results are equal but not
    // identical.
    expect(main.findBridgeCoinWalletByXtokenAndChain('XUSDC', 'Stellar')).toEqual(stellar);
    // USDC is a bridge coin on the test network too, so finding the coin is not enough: its wallet
    // must also match.
    expect(test.findBridgeCoinWalletByXtokenAndChain('XUSDC', 'Stellar')).toBeUndefined();

    expect(main.findBridgeCoinNetwork('NVX', 'bep20')?.wallet).toBe('NVX-BEP20');
    expect(test.findBridgeCoinNetwork('NVX', 'bep20')).toBeUndefined();
    expect(main.findBridgeCoinWallet('LINK', 'LINK')).toBeUndefined();
    // Codes are compared with their case, so "usdc" does not find USDC.
    expect(main.findBridgeCoinWallet('usdc', 'USDC-XLM')).toBeUndefined();
  });
});
