import { inspect } from 'node:util';
import { Transaction, verifyMessage, verifyTypedData, Wallet } from 'ethers';
import { expect, test } from 'vitest';
import { isEvmAddress } from './address';
import { EvmNode, EvmRefusalError, WrongChainError } from './evmNode';
import { EvmWallet } from './evmWallet';

const KEY = '7a'.repeat(32);
const ADDRESS = new Wallet(`0x${KEY}`).address;

/** Creates a wallet on chain 10 whose node has these results and refuses everything else. */
function walletWith(results: Record<string, unknown> = {}) {
  const node = new EvmNode('', 10, true);
  const all: Record<string, unknown> = { eth_chainId: '0xa', ...results };
  node.request = async <Result>(method: string) => {
    if (method in all) return all[method] as Result;
    throw new EvmRefusalError('method not found', method);
  };
  return new EvmWallet(KEY, node);
}

test('a wallet has the address of its key, does not show the key in logs, and refuses an invalid key', () => {
  const wallet = walletWith();
  expect(wallet.address).toBe(ADDRESS);
  expect(inspect(wallet, { showHidden: true }) + JSON.stringify(wallet)).not.toContain(KEY);
  for (const text of [ADDRESS, '00'.repeat(32), 'ff'.repeat(32), `${KEY}0`]) {
    expect(() => new EvmWallet(text, wallet.node)).toThrow(/^Invalid Key$/);
  }
});

test('a balance with more than 256 bits is refused, because computing with it would be too slow', async () => {
  const read = (digits: number) =>
    walletWith({ eth_getBalance: `0x${'f'.repeat(digits)}` }).node.getBalance(ADDRESS);
  expect(await read(64)).toBe(2n ** 256n - 1n);
  await expect(read(65)).rejects.toThrow('not a number');
});

test('a network without the contract for the L1 data fee has none', async () => {
  const read = (results?: object) => walletWith({ ...results }).node.getDataFee();
  expect(await read({ eth_call: '0x05' })).toBe(5n);
  expect(await read({ eth_call: '0x' })).toBe(0n);
  expect(await read()).toBe(0n);
});

test('an address in mixed case must have the right checksum', () => {
  const digits = ADDRESS.slice(2);
  const mistyped = ADDRESS.replace(/[a-f]/, (letter) => letter.toUpperCase());
  const good = [ADDRESS, `0x${digits.toLowerCase()}`, `0x${digits.toUpperCase()}`];
  const bad = [mistyped, digits, `${ADDRESS}0`, `${ADDRESS}\n`, 'alice'];
  expect([...good, ...bad].filter(isEvmAddress)).toEqual(good);
});

test('a message is signed unchanged: a string is never decoded from hexadecimal', async () => {
  for (const message of ['Grüße', '0x1234', Uint8Array.of(0x12, 0x34)]) {
    expect(verifyMessage(message, await walletWith().signMessage(message))).toBe(ADDRESS);
  }
});

test('typed data are signed only for the chain of the wallet', async () => {
  const Vote = [{ name: 'choice', type: 'uint8' }];
  const types = Object.freeze({ EIP712Domain: [{ name: 'chainId', type: 'uint256' }], Vote });
  const message = { choice: 2 };
  const sign = (chainId: unknown) =>
    walletWith().signTypedData({ domain: { chainId }, types, message });
  expect(verifyTypedData({ chainId: 10 }, { Vote }, message, await sign('0xa'))).toBe(ADDRESS);
  await expect(sign(1)).rejects.toThrow(WrongChainError);
});

const legacyChain = {
  eth_estimateGas: '0x6000',
  eth_gasPrice: '0x64',
};
const eip1559Chain = { ...legacyChain, eth_getBlockByNumber: { baseFeePerGas: '0x10' } };

test.each([
  [
    'fields in the request are kept',
    {},
    { gasLimit: '0x5208', gasPrice: '5', value: '0x', from: `0x${'1'.repeat(40)}` },
    { type: 0, gasLimit: 21_000n, gasPrice: 5n, value: 0n },
  ],
  [
    'absent prices become those of EIP-1559',
    { ...eip1559Chain, eth_maxPriorityFeePerGas: '0x3' },
    { value: 9n },
    {
      type: 2,
      // This is the estimate of 0x6000 with the wallet's margin.
      gasLimit: 50_720n,
      maxFeePerGas: 35n,
      maxPriorityFeePerGas: 3n,
      value: 9n,
    },
  ],
  [
    'on a chain without EIP-1559 the gas price is used',
    { ...legacyChain, eth_getBlockByNumber: {} },
    {},
    { type: 0, gasPrice: 100n },
  ],
])(
  'a transaction is signed for the chain of the wallet: %s',
  async (_, results, request, expected) => {
    const transaction = { to: ADDRESS, nonce: 7, ...request };
    const { raw, hash } = await walletWith(results).signTransaction(transaction);
    const signed = { from: ADDRESS, chainId: 10n, nonce: 7, hash, ...expected };
    expect(Transaction.from(raw)).toMatchObject(signed);
  },
);

test.each(['', '1.5', '-1', '1e18', 2 ** 60])('refuses to sign the value "%s"', async (value) => {
  const signing = walletWith(eip1559Chain).signTransaction({ to: ADDRESS, nonce: 7, value });
  await expect(signing).rejects.toThrow('not a whole number');
});

test('a transaction that needs a whole block is not signed, because it could stay pending for ever', async () => {
  const wallet = walletWith({ ...legacyChain, eth_estimateGas: '0x1000000' });
  const request = { to: ADDRESS, nonce: 7, data: '0xc0', gasPrice: 5 };
  await expect(wallet.quoteFee(request)).rejects.toThrow('too much gas');
  await expect(wallet.signTransaction({ ...request, gasLimit: 30_000_000 })).rejects.toThrow(
    'too much gas',
  );
});

test.each([
  ['a transfer', '0x', 21_000],
  ['a call', '0x00c0ff', 21_036],
])('%s is not signed with less gas than nodes demand', async (_, data, least) => {
  const quote = (gasLimit: number) =>
    walletWith().quoteFee({ to: ADDRESS, data, gasPrice: 1, gasLimit });
  expect((await quote(least)).gasFee).toBe(BigInt(least));
  await expect(quote(least - 1)).rejects.toThrow('gas limit is too low');
});
