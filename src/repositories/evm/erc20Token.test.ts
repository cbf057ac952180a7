import type { EvmCall, EvmNode } from '@libs/evm/evmNode';
import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import { AbiCoder, encodeBytes32String } from 'ethers';
import { expect, test } from 'vitest';
import { readSymbolAndCheckDecimals } from './erc20Token';

const CONTRACT = `0x${'c0c6'.repeat(10)}`;
const DECIMALS_SELECTOR = '0x313ce567';
const encode = (type: string, value: unknown) => AbiCoder.defaultAbiCoder().encode([type], [value]);

/** Creates a wallet whose node calls a token. The token reverts a call that has no result here. */
function walletWith(results: Record<string, string | undefined>): EvmWallet {
  const call = async ({ data = '' }: EvmCall) => {
    const result = results[data === DECIMALS_SELECTOR ? 'decimals' : 'symbol'];
    if (result === undefined) throw new EvmRefusalError('execution reverted', 'call');
    return result;
  };
  return { node: { call } as unknown as EvmNode, address: CONTRACT } as EvmWallet;
}

const six = encode('uint8', 6);

test.each([
  ['USDC.e', { decimals: six, symbol: encode('string', 'USDC.e') }, 6],
  ['MKR', { decimals: six, symbol: encodeBytes32String('MKR') }, 6],
  ['₮ 1', { decimals: six, symbol: encode('string', ' ₮\n1 ') }, 6],
  ['0xc0c6…c0c6', { decimals: six }, 6],
  ['0xc0c6…c0c6', { decimals: six, symbol: '0x' }, 6],
  // A token that does not report its decimals has none.
  ['OLD', { symbol: encodeBytes32String('OLD') }, 0],
] as const)('the symbol of a token is read as "%s"', async (name, results, decimals) => {
  expect(await readSymbolAndCheckDecimals(walletWith(results), CONTRACT, decimals)).toBe(name);
});

test.each([
  [5, six],
  [7, six],
  [6, undefined],
  [0, six],
])('%i decimals are refused if the token has another number', async (decimals, reported) => {
  const wallet = walletWith({ decimals: reported, symbol: encode('string', 'USDC') });
  await expect(readSymbolAndCheckDecimals(wallet, CONTRACT, decimals)).rejects.toThrow('decimals');
});

test('a symbol that a stranger has filled with zeros does not freeze the app', async () => {
  const symbol = encode('string', `GIFT${'\0'.repeat(100_000)}!`);
  const start = performance.now();
  await readSymbolAndCheckDecimals(walletWith({ decimals: six, symbol }), CONTRACT, 6);
  // Without the limit it takes 4 s.
  expect(performance.now() - start).toBeLessThan(1000);
});
