/*
 * Tests the functions that turn an action's data into text: titles of exchange orders, parsed
 * transfers and dumped fields. Each group also covers input that must not be recognised, where
 * undefined makes the screen fall back to the plain fields.
 */
import { expect, test } from 'vitest';
import { dexActionTitle } from './dexActionTitle';
import { dumpFields, fitBesideName } from './dumpFields';
import { readTransfer } from './transfer';

/**
 * The default account is the one that `dexActionTitle` accepts, so a test passes another account
 * to be refused.
 */
const action = (name: string, data: Record<string, unknown>, account = 'dex') => ({
  account,
  name,
  authorization: [],
  data,
});

/**
 * A limit order to sell. The quantity has the 4 decimals of NVX, so 10000 is 1 NVX; the price has
 * the 6 decimals of QVB, so 2_500_000 is 2.5 QVB.
 */
const order = {
  order_type: 1,
  order_side: 2,
  fill_type: 0,
  quantity: 10000,
  price: 2_500_000,
  bid_symbol: { sym: '4,NVX', contract: 'eosio.token' },
  ask_symbol: { sym: '6,QVB', contract: 'xtokens' },
};

/**
 * The precisions must equal those in `sym` above, or every order would lose its title.
 */
const tokens = [
  { symbol: 'NVX', contract: 'eosio.token', precision: 4 },
  { symbol: 'QVB', contract: 'xtokens', precision: 6 },
];

// A buy order counts its quantity in QVB: 5_000_000 is 5 QVB, and 5 / 2.5 gives 2 NVX. The price 1
// makes a market order only together with `fill_type` 1; otherwise it is the limit 0.000001. The
// largest quantity is a string because a JavaScript number cannot hold 9007199254740993 exactly.
test.each([
  [{}, 'Limit Order:\nSell 1 NVX for 2.5 QVB at price 2.5'],
  [{ order_side: 1, quantity: 5_000_000 }, 'Limit Order:\nBuy 2 NVX for 5 QVB at price 2.5'],
  [{ fill_type: 1, price: 1 }, 'Market Order:\nSell 1 NVX for QVB'],
  [
    { fill_type: 1, order_side: 1, price: '9223372036854775806' },
    'Market Order:\nBuy 0.01 QVB worth of NVX',
  ],
  [{ price: 1 }, 'Limit Order:\nSell 1 NVX for 0.000001 QVB at price 0.000001'],
  [
    { order_type: 2, trigger_price: 2_600_000 },
    'Stop Loss Order:\nSell 1 NVX for 2.5 QVB at price 2.5, with a trigger price of 2.6',
  ],
  [
    { quantity: '9007199254740993', price: 1_000_000 },
    'Limit Order:\nSell 900,719,925,474.0993 NVX for 900,719,925,474.0993 QVB at price 1',
  ],
  // These orders have no title and are shown field by field.
  [{ order_side: 1, price: 0 }, undefined],
  [{ bid_symbol: undefined }, undefined],
  // These would sell 1000 NVX, or buy a worthless token.
  [{ quantity: 10_000_000, bid_symbol: { sym: '7,NVX', contract: 'eosio.token' } }, undefined],
  [{ ask_symbol: { sym: '6,QVB', contract: 'thief' } }, undefined],
])('an order with %j has the title %j', (fields, title) => {
  // The spread also copies undefined, so `bid_symbol: undefined` really removes the symbol.
  expect(dexActionTitle(action('placeorder', { ...order, ...fields }), tokens)).toBe(title);
});

test("only actions of the exchange's own contract have a title", () => {
  expect(dexActionTitle(action('cancelorder', { order_id: 7 }), tokens)).toBe('Cancel order #7');
  expect(dexActionTitle(action('withdrawall', { account: 'alice' }), tokens)).toMatch(
    /DEX for alice$/,
  );
  expect(dexActionTitle(action('cancelorder', { order_id: 7 }, 'thief'), tokens)).toBeUndefined();
});

// The three variants fail at different checks: the list of keys, the format of a name, and the
// format of an amount.
test('an action with other fields or values than those of a transfer is not read as a transfer', () => {
  const data = { from: 'alice', to: 'bruno', quantity: '1.50 TOK', memo: '' };
  expect(readTransfer(action('transfer', data))).toMatchObject({ amount: '1.50', precision: 2 });
  for (const other of [{ fee: '9.00 TOK' }, { to: 'bruno, and not eve' }, { quantity: 5 }]) {
    expect(readTransfer(action('transfer', { ...data, ...other }))).toBeUndefined();
  }
});

test('each field has its own line, and no string can pose as another field', () => {
  const simple = { voter: 'alice', producers: ['a', 'b'], none: [], count: 0, absent: null };
  expect(dumpFields(simple)).toEqual([
    'voter: alice',
    'producers:\n - a\n - b',
    'none: []',
    'count: 0',
  ]);
  expect(dumpFields({ memo: 'x\nto: alice' })).toEqual(['memo: "x\\nto: alice"']);
});

// "1.0 TOK" has just 7 characters, so it is the space that rules it out.
test('fields with an object or an amount are not shown beside the name of the action', () => {
  const names = { voter: 'alice', producers: ['a', 'b'], none: [] };
  expect(fitBesideName({ ...names, count: 0, absent: null })).toBe(true);
  expect(fitBesideName({ level: {} })).toBe(false);
  expect(fitBesideName({ price: '1.0 TOK' })).toBe(false);
});
