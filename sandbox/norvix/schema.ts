import { ABI } from '@wharfkit/antelope';

/** The types of values in the nodes' JSON. */
interface Scalars {
  bool: boolean;
  string: string;
  bytes: string;
  name: string;
  asset: string;
  symbol: string;
  public_key: string;
  signature: string;
  uint8: number;
  uint16: number;
  uint32: number;
  varuint32: number;
  /** A string if it has more than 32 bits. */
  uint64: number | string;
  int64: number | string;
  /** A decimal string. */
  uint128: string;
  float64: string;
  time_point_sec: string;
  time_point: string;
  /** An optional time. The "$" marks a field that rows from before its introduction do not have. */
  'time_point?$': string | null;
}

const SIZES_BYTES: Partial<Record<keyof Scalars, number>> = {
  bool: 1,
  uint8: 1,
  uint16: 2,
  uint32: 4,
  time_point_sec: 4,
  name: 8,
  symbol: 8,
  uint64: 8,
  int64: 8,
  float64: 8,
  time_point: 8,
  uint128: 16,
  asset: 16,
};

/** A scalar, a structure, a choice between types, or a list of any of them: `['name']`. */
export type FieldType = keyof Scalars | Struct | Variant | readonly [FieldType];

export interface Fields {
  readonly [field: string]: FieldType;
}

export class Struct<F extends Fields = Fields> {
  constructor(
    readonly name: string,
    readonly fields: F,
  ) {}
}

/** A choice between types. Its value is a pair: the name of the chosen type, and a value of that type. */
export class Variant<F extends Fields = Fields> {
  constructor(
    readonly name: string,
    readonly types: F,
  ) {}
}

export type Value<T> = T extends keyof Scalars
  ? Scalars[T]
  : T extends readonly [infer E]
    ? Value<E>[]
    : T extends Struct<infer F>
      ? RecordOf<F>
      : T extends Variant<infer F>
        ? { [K in keyof F]: [K, Value<F[K]>] }[keyof F]
        : never;

export type RecordOf<F extends Fields> = { -readonly [K in keyof F]: Value<F[K]> };

/** Builds the ABI of a contract from its actions and tables. */
export function buildAbi(actions: Struct[], tables: { name: string; row: Struct }[]): ABI {
  const structs = new Map<string, ABI.Struct>();
  const variants = new Map<string, ABI.Variant>();
  const aliases = new Map<string, ABI.TypeDef>();

  const typeName = (type: FieldType): string => {
    if (typeof type === 'string') return type;
    if (type instanceof Struct) addStruct(type);
    else if (type instanceof Variant) addVariant(type);
    else return `${typeName(type[0])}[]`;
    return type.name;
  };
  const addStruct = ({ name, fields }: Struct) => {
    if (structs.has(name)) return;
    const struct: ABI.Struct = { name, base: '', fields: [] };
    structs.set(name, struct);
    for (const [field, type] of Object.entries(fields)) {
      struct.fields.push({ name: field, type: typeName(type) });
    }
  };
  const addVariant = ({ name, types }: Variant) => {
    variants.set(name, { name, types: Object.keys(types) });
    for (const [alias, type] of Object.entries(types)) {
      const original = typeName(type);
      if (original !== alias) aliases.set(alias, { new_type_name: alias, type: original });
    }
  };

  actions.forEach(addStruct);
  for (const { row } of tables) addStruct(row);
  return ABI.from({
    version: 'eosio::abi/1.2',
    types: [...aliases.values()],
    structs: [...structs.values()],
    variants: [...variants.values()],
    actions: actions.map(({ name }) => ({ name, type: name, ricardian_contract: '' })),
    tables: tables.map(({ name, row }) => ({
      name,
      type: row.name,
      index_type: 'i64',
      key_names: [],
      key_types: [],
    })),
  });
}

/** Returns the size of a packed value in bytes, which accounts pay for. */
export function packedSize(type: FieldType, value: unknown): number {
  if (typeof type === 'string') {
    const size = SIZES_BYTES[type];
    if (size !== undefined) return size;
    if (type === 'varuint32') return varuintSize(Number(value));
    if (type === 'time_point?$') return value ? 9 : 1;
    const text = String(value);
    // The key of a passkey contains a host name, whose length is only estimated here.
    if (type === 'public_key') return text.startsWith('PUB_WA_') ? 64 : 34;
    if (type === 'signature') return 66;
    const length = type === 'bytes' ? text.length / 2 : Buffer.byteLength(text);
    return varuintSize(length) + length;
  }
  if (type instanceof Struct) {
    const record = value as Record<string, unknown>;
    return Object.entries(type.fields).reduce(
      (sum, [field, fieldType]) => sum + packedSize(fieldType, record[field]),
      0,
    );
  }
  if (type instanceof Variant) {
    const [option, inner] = value as [string, unknown];
    return 1 + packedSize(type.types[option] as FieldType, inner);
  }
  const list = value as unknown[];
  return list.reduce<number>(
    (sum, item) => sum + packedSize(type[0], item),
    varuintSize(list.length),
  );
}

/** Returns the size of a varuint32 in bytes. Strings and lists begin with their length in this format. */
const varuintSize = (value: number): number => Math.max(1, Math.ceil(Math.log2(value + 1) / 7));
