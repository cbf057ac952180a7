import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';

// A `Field` describes a binary format once, for encoding and for decoding. Numbers are big-endian. Bytes are
// represented by lowercase hex strings, which can be compared, sorted and used as keys.

export interface Field<Value> {
  write(value: Value): string;
  /** Each call of `take` returns the next bytes, as many as requested. */
  read(take: (length: number) => string): Value;
}

export type ValueOf<F> = F extends Field<infer Value> ? Value : never;

const isHex = (string: string) => string.length % 2 === 0 && /^[0-9a-f]*$/.test(string);

export const fixedBytes = (length: number): Field<string> => ({
  write(hex) {
    if (hex.length !== length * 2 || !isHex(hex)) throw new Error(`Expected ${length} bytes`);
    return hex;
  },
  read: (take) => take(length),
});

/**
 * Creates the field of an unsigned integer. A negative or too large number throws and never wraps around.
 */
function unsigned<Value extends number | bigint>(
  length: number,
  parse: (hex: string) => Value,
): Field<Value> {
  return {
    write(value) {
      const hex = value.toString(16).padStart(length * 2, '0');
      if (hex.length > length * 2 || !isHex(hex)) throw new Error('Number out of range');
      return hex;
    },
    read: (take) => parse(`0x${take(length)}`),
  };
}

const u8 = unsigned(1, Number);
export const u16 = unsigned(2, Number);
export const u32 = unsigned(4, Number);
export const u64 = unsigned(8, BigInt);

export const bytes: Field<string> = {
  write: (hex) => u32.write(hex.length / 2) + fixedBytes(hex.length / 2).write(hex),
  read: (take) => take(u32.read(take)),
};

export const list = <Item>(item: Field<Item>): Field<Item[]> => ({
  write: (items) => u32.write(items.length) + items.map((value) => item.write(value)).join(''),
  read(take) {
    const items: Item[] = [];
    for (let left = u32.read(take); left > 0; left--) items.push(item.read(take));
    return items;
  },
});

type Members = Record<string, Field<unknown>>;

/** Creates the field of an object whose members follow each other in this order. */
export function record<M extends Members>(members: M): Field<{ [K in keyof M]: ValueOf<M[K]> }> {
  const entries = Object.entries(members);
  return {
    write: (value) => entries.map(([name, field]) => field.write(value[name])).join(''),
    read: (take) =>
      Object.fromEntries(entries.map(([name, field]) => [name, field.read(take)])) as never,
  };
}

/** Creates a field whose first byte, `kind`, determines which of the given fields follows. */
export function oneOf<Kinds extends Record<number, Field<object>>>(
  kinds: Kinds,
): Field<{ [K in keyof Kinds]: { kind: K } & ValueOf<Kinds[K]> }[keyof Kinds]> {
  const fieldOf = (kind: number) => {
    const field = kinds[kind];
    if (!field) throw new Error(`Unknown kind ${kind}`);
    return field;
  };
  return {
    write: (value) => u8.write(Number(value.kind)) + fieldOf(Number(value.kind)).write(value),
    read(take) {
      const kind = u8.read(take);
      return { kind, ...fieldOf(kind).read(take) } as never;
    },
  };
}

export const encode = <Value>(field: Field<Value>, value: Value): Uint8Array =>
  hexToBytes(field.write(value));

/** @throws unless the bytes are exactly one value */
export function decode<Value>(field: Field<Value>, source: Uint8Array): Value {
  const hex = bytesToHex(source);
  let position = 0;
  const value = field.read((length) => {
    const start = position;
    position += length * 2;
    if (position > hex.length) throw new Error('Too few bytes');
    return hex.slice(start, position);
  });
  if (position < hex.length) throw new Error('Too many bytes');
  return value;
}
