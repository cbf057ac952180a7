/*
 * Runs ActionReader on data that the library has serialised and on short hand-written hex, and
 * checks both the decoded values and the refusals. `abiOf` builds an ABI whose only action, "act",
 * has the type "act", so each case just describes its structs. `read` creates a new reader for
 * each call, because a reader adds up the text length of the actions it decodes and an earlier
 * case would otherwise use up a later one's limit.
 */
import { expect, test } from 'vitest';
import type { Abi } from './abi';
import { ActionReader } from './actionReader';
import { ABI, Serializer } from './antelope';

type Schema = Record<string, Record<string, string>>;

/**
 * `other` is spread last, so a key in it replaces the default, as `structs` does in the case with
 * two equal field names, which an object's keys could not express.
 */
const abiOf = (schema: Schema, other?: Partial<Abi>): Abi => ({
  version: 'eosio::abi/1.2',
  actions: [{ name: 'act', type: 'act' }],
  tables: [],
  structs: Object.entries(schema).map(([name, fields]) => ({
    name,
    base: '',
    fields: Object.entries(fields).map(([field, type]) => ({ name: field, type })),
  })),
  ...other,
});
const act = (data: string) => ({ account: 'shop', name: 'act', authorization: [], data });
const read = (data: string, abi: Abi) => new ActionReader().read(act(data), abi).plain.data;

test('decodes values of all types as the library does', () => {
  // Maps each field to its type and its expected JSON value. Integers beyond the exact range of a
  // JavaScript number are strings here. `last` has to stay at the end, because a "$" value is read
  // only if bytes are left.
  const values = {
    account: ['name', 'alice'],
    price: ['asset', '1.0000 NVX'],
    extended: ['extended_asset', { quantity: '2.00 TOK', contract: 'any.token' }],
    symbols: ['symbol', '4,NVX'],
    code: ['symbol_code', 'NVX'],
    text: ['string', '\uFEFFélan'],
    raw: ['bytes', 'beef'],
    flag: ['bool', true],
    small: ['int8', -5],
    large: ['uint64', '18446744073709551615'],
    huge: ['uint128', '340282366920938463463374607431768211455'],
    half: ['float64', '0.5'],
    count: ['varuint32', 300],
    at: ['time_point_sec', '2030-01-01T00:00:00'],
    until: ['time_point', '2030-01-01T00:00:00.000'],
    hash: ['checksum256', 'ab'.repeat(32)],
    key: ['public_key', 'PUB_K1_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB'],
    list: ['point[]', [{ x: 1 }, { x: 2 }]],
    aliased: ['points', [{ x: 3 }]],
    chosen: ['either', ['point', { x: 4 }]],
    absent: ['string?', null],
    present: ['string?', 'here'],
    last: ['string$', 'end'],
  } as const;
  const types = Object.entries(values).map(([name, [type]]) => [name, type]);
  const abi = abiOf(
    { act: Object.fromEntries(types), point: { x: 'uint8' } },
    {
      types: [{ new_type_name: 'points', type: 'point[]' }],
      variants: [{ name: 'either', types: ['string', 'point'] }],
    },
  );
  const object = Object.fromEntries(
    Object.entries(values).map(([name, [, value]]) => [name, value]),
  );
  // The library encodes the object, so the reader is compared with an independent writer.
  const data = Serializer.encode({ object, type: 'act', abi: ABI.from(abi as ABI.Def) }).hexString;
  expect(read(data, abi)).toEqual(object);
});

test('decodes the fields of extended structs first, and fills the names that stand for the signer', () => {
  const abi = abiOf({ act: { owner: 'name' }, parent: { id: 'uint8' } });
  for (const struct of abi.structs) if (struct.name === 'act') struct.base = 'parent';
  // The data is 07 for `id`, followed by the eight little-endian bytes of the number 1, which as a
  // name is "............1".
  const reader = new ActionReader((name) => (name === '............1' ? 'alice' : name));
  const { plain, packed } = reader.read(act('070100000000000000'), abi);
  expect(plain.data).toEqual({ id: 7, owner: 'alice' });
  // This second reader replaces no names, so "alice" can only come from the rewritten bytes.
  expect(read(packed.data, abi)).toEqual(plain.data);
});

/**
 * A `nothing` takes up no bytes, so a list can claim 4,294,967,295 of them in five bytes without
 * the data running out.
 */
const nothings = { act: { list: 'nothing[]' }, nothing: {} };

// The repeated names reach the limit of 4,000,000 through text alone: ff01 is a count of 255, and
// with about 100,000 characters per entry some 40 entries are enough.
test.each<[string, string, Abi]>([
  ['more data than the ABI describes', '0102', abiOf({ act: { id: 'uint8' } })],
  [
    'a length that the chain reads differently',
    '808080808001',
    abiOf({ act: { id: 'varuint32' } }),
  ],
  ['a list of four billion empty values', 'ffffffff0f', abiOf(nothings)],
  ['structs that contain themselves', '', abiOf({ act: { self: 'act' } })],
  [
    'an alias of itself',
    '',
    abiOf({ act: { a: 'a' } }, { types: [{ new_type_name: 'a', type: 'a' }] }),
  ],
  [
    'a type with many suffixes',
    '01'.repeat(999),
    abiOf({ act: { a: `bool${'[]?'.repeat(99_999)}` } }),
  ],
  [
    'long names that are repeated',
    `ff01${'01'.repeat(255)}`,
    abiOf({ act: { l: 'b[]' }, b: { ['n'.repeat(99_999)]: 'bool' } }),
  ],
  [
    'two fields of the same name, of which only one would be shown',
    '0102',
    abiOf(
      {},
      {
        structs: [{ name: 'act', base: '', fields: Array(2).fill({ name: 'id', type: 'uint8' }) }],
      },
    ),
  ],
])('refuses %s', (_, data, abi) => {
  // The pattern lists the reader's own messages, so an unknown type would not pass as a refusal.
  expect(() => read(data, abi)).toThrow(/large|data|long|same name/);
});

test('shows a field with the name of the prototype', () => {
  // The computed key creates a real field. Written as a plain `__proto__:` it would set the
  // prototype of the literal instead.
  const data = read('0102', abiOf({ act: { ['__proto__']: 'uint8', id: 'uint8' } }));
  expect(Object.entries(data)).toEqual([
    ['__proto__', 1],
    ['id', 2],
  ]);
});
