/*
 * Checks how `readCall` turns a site's raw request into a description of a message, transaction,
 * network switch or typed data, or into `unreadable` with the name of a field. `read` wraps a
 * method and its parameters in a request on chain 1. `readTyped` builds on it with a valid order,
 * of which each test changes parts. The last tests hold the limits from both sides: a large
 * listing has to pass, and oversized data have to be refused within a second.
 */
import { EvmNode } from '@libs/evm/evmNode';
import { EvmWallet } from '@libs/evm/evmWallet';
import { verifyTypedData } from 'ethers';
import { describe, expect, test } from 'vitest';
import { readCall } from './readCall';

const ALICE = `0x${'a1'.repeat(20)}`;
const BOB = `0x${'b0'.repeat(20)}`;

/**
 * The chain matters: a transaction that names chain 10, `0xa`, is refused because this request is
 * for chain 1.
 */
const read = (method: string, params: unknown) =>
  readCall({ chainId: 'eip155:1', request: { method, params } });
const unreadable = (field: string) => ({ kind: 'unreadable', field });

// In UTF-8, 0x28 cannot follow 0xc3 and 0xb0 cannot begin a character, so these two texts stay
// hex. In the last row both parameters look like addresses: then the first is the message.
test.each([
  ['bytes in UTF-8', ['0x53c3bc', ALICE], Uint8Array.of(0x53, 0xc3, 0xbc), 'Sü'],
  ['bytes that are not UTF-8', ['0xc328', ALICE], Uint8Array.of(0xc3, 0x28), '0xc328'],
  ['an odd number of digits', ['0x123', ALICE], '0x123', '0x123'],
  ['the account as the first parameter', [ALICE, 'Hello'], 'Hello', 'Hello'],
  ['an address as the message', [BOB, ALICE], new Uint8Array(20).fill(0xb0), BOB],
])('reads a message with %s', (_, params, message, text) => {
  expect(read('personal_sign', params)).toEqual({ kind: 'message', account: ALICE, message, text });
});

test('reads the fields of a transaction under all names that sites use, and ignores other fields', () => {
  const fields = { from: ALICE, to: BOB, input: '0xc0', gas: '0x5208', value: '7', nonce: 0 };
  expect(read('eth_sendTransaction', [{ ...fields, gasPrice: null, type: 4 }])).toEqual({
    kind: 'transaction',
    isBroadcast: true,
    account: ALICE,
    transaction: { to: BOB, data: '0xc0', gasLimit: 21000n, value: 7n, nonce: 0n },
  });
});

// Empty strings and zero gas count as left out. `toMatchObject` compares only the fields in the
// last column.
test.each([
  ['a payment', { to: BOB, value: '0x7', data: '' }, { to: BOB, value: 7n }],
  ['a payment without gas', { to: BOB, gas: '0x0' }, { to: BOB, gasLimit: undefined }],
  ['a deployment', { to: '', data: '0xc0', value: '', nonce: '' }, { data: '0xc0' }],
  ['a call with `input`', { to: BOB, data: '', input: '0xc0' }, { to: BOB, data: '0xc0' }],
])('%s may have empty fields', (_, fields, transaction) => {
  expect(read('eth_sendTransaction', [fields])).toMatchObject({ transaction });
});

// Numbers as large as 2 ** 60 may already be rounded, since they exceed `Number.MAX_SAFE_INTEGER`.
// `BigInt(['0x1'])` would give 1n, so a list is not refused by conversion alone. A transaction
// without a recipient needs data, as a deployment has.
test.each([
  ['value', { value: '1.5' }],
  ['value', { value: -1 }],
  ['value', { value: 2 ** 60 }],
  ['value', { value: ['0x1'] }],
  ['data', { data: '0xc' }],
  ['to', { to: 'bob.eth' }],
  ['to', { to: BOB.replace('b', 'B') }], // the checksum is wrong
  ['to', { to: undefined, value: '0x1' }],
  ['to', { to: '', data: '' }],
  ['account', { from: { toLowerCase: 1 } }], // not a string
  ['chainId', { chainId: '0xa' }],
])('refuses a transaction with an invalid %s: %j', (field, change) => {
  expect(read('eth_signTransaction', [{ to: BOB, ...change }])).toEqual(unreadable(field));
});

test.each([
  [[{ chainId: '0x5d3eb' }], { kind: 'switch', chainId: '381931' }],
  [[{ chainId: '0x1zz' }], unreadable('chainId')],
  [[{ chainId: 1 }], unreadable('chainId')],
  [null, unreadable('chainId')],
])('reads a request to switch the network with the parameters %j', (params, call) => {
  expect(read('wallet_switchEthereumChain', params)).toEqual(call);
});

describe('typed data', () => {
  // The order of the keys becomes the order of the fields, on which the hash of the type depends.
  const fields = (types: Record<string, string>) =>
    Object.entries(types).map(([name, type]) => ({ name, type }));
  const types = {
    Order: fields({ buyers: 'Person[]', price: 'int64', isGift: 'bool' }),
    Person: fields({ wallet: 'address' }),
  };
  const domain = { name: 'Shop', chainId: '0x1' };
  // `BigInt('-0x10')` throws, so the sign has to be read apart from the digits.
  const message = { buyers: [{ wallet: BOB }], price: '-0x10', isGift: false };
  const order = { types, domain, primaryType: 'Order', message };
  const readTyped = (change: object) =>
    read('eth_signTypedData_v4', [ALICE, JSON.stringify({ ...order, ...change })]);

  // Here the domain type has no `verifyingContract`, no field of `Order` leads to `Permit`, and no
  // type has `contents` or the buyer's `name`. A user who saw them would believe that they are
  // signed.
  test('fields and types that the signature does not cover are dropped', async () => {
    const call = readTyped({
      types: {
        ...types,
        EIP712Domain: fields({ name: 'string', chainId: 'uint256' }),
        Permit: fields({ order: 'Order' }),
      },
      domain: { ...domain, verifyingContract: BOB },
      message: { ...message, contents: 'Just logging in', buyers: [{ wallet: BOB, name: 'You' }] },
    });
    if (call.kind !== 'typedData') throw new Error(call.kind);
    expect(call.data.domain).toEqual({ name: 'Shop', chainId: 1n });
    expect(call.data.message).toEqual({ buyers: [{ wallet: BOB }], price: -16n, isGift: false });

    const wallet = new EvmWallet('11'.repeat(32), new EvmNode('http://unused', 1));
    const signature = await wallet.signTypedData(call.data);
    // The address matches only if the data that were read have the same hash as the site's.
    // `types` has no `Permit` here, because ethers takes the type that no other contains as the
    // primary one.
    expect(verifyTypedData(domain, types, message, signature)).toBe(wallet.address);
  });

  const deep = Array.from({ length: 50 }).reduce((next) => ({ next: [next] }), { next: [] });
  const deepList = Array.from({ length: 50 }).reduce((next) => [next], []);
  // The string 'false' is truthy, and a plain object has `constructor` through its prototype. The
  // name `a,address spender` would be encoded as `Order(bool a,address spender)`, which reads like
  // two fields. All values of `deep` fit their type, so only the recursive nesting can be refused.
  test.each([
    ['message.isGift', { message: { ...message, isGift: 'false' } }],
    ['message.buyers.0.wallet', { message: { ...message, buyers: [{}] } }],
    ['message', { message: null }],
    ['types', { primaryType: 'constructor' }],
    ['types', { types: { Order: types.Order } }],
    ['types', { types: { Order: fields({ 'a,address spender': 'bool' }) } }],
    ['types', { types: { Order: [{ name: '__proto__', type: 'bool' }] } }],
    ['EIP712Domain', { types: { ...types, EIP712Domain: fields({ chainId: 'string' }) } }],
    ['types', { types: { Order: fields({ next: 'Order[]' }) }, message: deep }],
    [
      'message.next.0',
      { types: { Order: fields({ next: `bool${'[]'.repeat(50)}` }) }, message: { next: deepList } },
    ],
  ])('an invalid field is refused: %s', (field, change) => {
    expect(readTyped(change)).toEqual(unreadable(expect.stringContaining(field)));
  });

  test('the data with which a marketplace lists dozens of NFTs at once are accepted', () => {
    const item = { itemType: 'uint8', token: 'address', identifierOrCriteria: 'uint256' };
    const amounts = { startAmount: 'uint256', endAmount: 'uint256' };
    const order = { offerer: 'address', zone: 'address', offer: 'OfferItem[]' };
    const terms = {
      consideration: 'ConsiderationItem[]',
      startTime: 'uint256',
      zoneHash: 'bytes32',
    };
    const value = '1'.padEnd(30, '0');
    const offered = {
      itemType: 2,
      token: BOB,
      identifierOrCriteria: value,
      startAmount: value,
      endAmount: value,
    };
    const listing = {
      offerer: ALICE,
      zone: BOB,
      offer: [offered],
      consideration: Array(3).fill({ ...offered, recipient: BOB }),
      startTime: value,
      zoneHash: `0x${'00'.repeat(32)}`,
    };
    // Six doublings give 64 listings with 27 values each, 1728 in all. `JSON.stringify` writes the
    // shared object out each time. Stricter limits in `readCall` still have to let this pass.
    const call = readTyped({
      primaryType: 'BulkOrder',
      types: {
        BulkOrder: fields({ tree: 'OrderComponents[2][2][2][2][2][2]' }),
        OrderComponents: fields({ ...order, ...terms }),
        OfferItem: fields({ ...item, ...amounts }),
        ConsiderationItem: fields({ ...item, ...amounts, recipient: 'address' }),
      },
      message: { tree: Array.from({ length: 6 }).reduce((half) => [half, half], listing) },
    });
    expect(call.kind).toBe('typedData');
  });

  const long = 'a'.repeat(48_000);
  // Each type contains all later types, so that each type doubles the number of paths.
  const typesWithManyPaths = Object.fromEntries(
    Array.from({ length: 40 }, (_, index) => [
      index ? `T${index}` : 'Order',
      fields(
        Object.fromEntries(
          Array.from({ length: 39 - index }, (_, next) => [`f${next}`, `T${index + next + 1}[]`]),
        ),
      ),
    ]),
  );
  const manyFields = (count: number, type: string) =>
    fields(Object.fromEntries(Array.from({ length: count }, (_, index) => [`f${index}`, type])));
  // The first row describes 999 × 60,000 values, nearly 60 million. In the second, one path for
  // each list element would take 3000 × 48,000 = 144 million characters. The third type becomes
  // invalid only at its last character, which is slow for patterns that backtrack. In the fourth,
  // 2 ** 38 paths lead to `T39`. The last row has a valid type, but about a million characters of
  // values.
  test.each([
    ['types', { types: { Order: manyFields(999, 'Wide'), Wide: manyFields(60_000, 'bool') } }],
    ['types', { types: { Order: fields({ [long]: 'bool[]' }) }, message: { [long]: Array(3000) } }],
    ['types', { types: { Order: fields({ a: `bool${'[]'.repeat(50_000)}!` }) }, message: {} }],
    ['types', { types: typesWithManyPaths, message: {} }],
    [
      'size',
      { types: { Order: fields({ a: 'bool[]' }) }, message: { a: Array(200_000).fill(true) } },
    ],
  ])(
    'data that would freeze the wallet are refused at once because of their %s',
    (field, change) => {
      // The time is measured here because the test runner's own timeout cannot interrupt
      // synchronous code.
      const start = performance.now();
      expect(readTyped(change)).toEqual(unreadable(field));
      expect(performance.now() - start).toBeLessThan(1000);
    },
  );
});
