import type { Abi } from './abi';
import {
  ABIDecoder,
  Asset,
  BlockTimestamp,
  Bytes,
  Checksum160,
  Checksum256,
  Checksum512,
  Float32,
  Float64,
  Float128,
  fitsOwnAbi,
  Int8,
  Int16,
  Int32,
  Int64,
  Int128,
  Name,
  PublicKey,
  Serializer,
  Signature,
  TimePoint,
  TimePointSec,
  UInt8,
  UInt16,
  UInt32,
  UInt64,
  UInt128,
  VarInt,
  VarUInt,
} from './antelope';
import { isKnownAction, ownAbi } from './ownAbis';
import type { PackedAction, PlainAction } from './transactions';

const BUILT_IN = new Map<string, { fromABI(decoder: ABIDecoder): unknown }>(
  [
    ...[Int8, Int16, Int32, Int64, Int128, UInt8, UInt16, UInt32, UInt64, UInt128, VarInt, VarUInt],
    ...[Float32, Float64, Float128, TimePoint, TimePointSec, BlockTimestamp],
    ...[Bytes, Checksum160, Checksum256, Checksum512, PublicKey, Signature],
    ...[Asset, Asset.Symbol, Asset.SymbolCode],
  ].map((type) => [type.abiName, type]),
);
BUILT_IN.set('bool', { fromABI: (decoder) => decoder.readByte() !== 0 });
BUILT_IN.set('string', { fromABI: (decoder) => decoder.readString() });

const EXTENDED_ASSET = {
  name: 'extended_asset',
  base: '',
  fields: [
    { name: 'quantity', type: 'asset' },
    { name: 'contract', type: 'name' },
  ],
};

type Struct = Abi['structs'][number];

/** The types of an ABI by their names. */
interface Types {
  aliases: ReadonlyMap<string, string>;
  structs: ReadonlyMap<string, Struct>;
  variants: ReadonlyMap<string, string[]>;
}

interface Source extends Types {
  bytes: Uint8Array;
  decoder: ABIDecoder;
}

const typesOf = ({ types, structs, variants }: Abi): Types => ({
  aliases: new Map(types?.map((alias) => [alias.new_type_name, alias.type])),
  structs: new Map([...structs, EXTENDED_ASSET].map((struct) => [struct.name, struct])),
  variants: new Map(variants?.map((variant) => [variant.name, variant.types])),
});

/** The maximum depth of values that contain each other. An alias, a list and an optional value count as one, too. */
const MAX_DEPTH = 100;
/** The maximum length of the names of all values and their types, and of what is written beside these names. */
const MAX_TEXT_LENGTH = 4_000_000;
/** The length of the punctuation and the indentation of a value. */
const LENGTH_BESIDE_NAMES = 20;

/** Reads lengths as the chain does, where they end after five bytes. */
class Decoder extends ABIDecoder {
  constructor(bytes: Uint8Array) {
    // A byte order mark is a part of the signed text.
    super(bytes, new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }));
  }

  override readVaruint32(): number {
    const start = this.getPosition();
    const value = super.readVaruint32();
    if (this.getPosition() - start > 5) throw new Error('A number is too long');
    return value;
  }
}

/**
 * Decodes the actions of a transaction that somebody else has created. Anybody can publish an ABI that turns a few bytes
 * into millions of values, so all actions of the transaction share one limit.
 */
export class ActionReader {
  private textLength = 0;
  /** The types of each ABI, of which there can be a quarter of a million. */
  private readonly types = new Map<Abi, Types>();

  /** `fill` replaces the names that stand for the signer. */
  constructor(private readonly fill: (name: string) => string = (name) => name) {}

  /**
   * Returns the decoded action, and the same with its serialised data, in which names have been replaced.
   *
   * @throws if the ABI does not describe every byte of the data
   */
  read(action: PackedAction, abi: Abi): { plain: PlainAction; packed: PackedAction } {
    const type = abi.actions.find(({ name }) => name === action.name)?.type;
    if (!type) throw new Error(`The contract "${action.account}" has no action "${action.name}"`);
    const bytes = Bytes.from(action.data).array;
    const types = this.types.get(abi) ?? typesOf(abi);
    this.types.set(abi, types);
    const source = { ...types, bytes, decoder: new Decoder(bytes) };
    const data = JSON.parse(JSON.stringify(this.readValue(type, source, 0)));
    if (source.decoder.canRead())
      throw new Error('The action has more data than its ABI describes');
    return {
      plain: { ...action, data },
      packed: { ...action, data: Bytes.from(bytes).hexString },
    };
  }

  private readValue(type: string, source: Source, depth: number, name = ''): unknown {
    this.textLength += name.length + type.length + LENGTH_BESIDE_NAMES;
    if (depth > MAX_DEPTH || this.textLength > MAX_TEXT_LENGTH) {
      throw new Error('The action is too large to be decoded');
    }
    const { decoder, aliases, structs, variants } = source;
    const readInner = (inner: string, innerName?: string) =>
      this.readValue(inner, source, depth + 1, innerName);

    if (type === 'name') return this.readName(source);
    const builtIn = BUILT_IN.get(type);
    if (builtIn) return builtIn.fromABI(decoder);

    // The suffixes mean that the value may be missing at the end, that it is optional, and that it is a list.
    if (type.endsWith('$')) return decoder.canRead() ? readInner(type.slice(0, -1)) : null;
    if (type.endsWith('?')) return decoder.readByte() ? readInner(type.slice(0, -1)) : null;
    if (type.endsWith('[]')) {
      const entries: unknown[] = [];
      const length = decoder.readVaruint32();
      while (entries.length < length) entries.push(readInner(type.slice(0, -2)));
      return entries;
    }

    const alias = aliases.get(type);
    if (alias) return readInner(alias);

    const variant = variants.get(type);
    if (variant) {
      const chosen = variant[decoder.readByte()];
      if (!chosen) throw new Error(`The type "${type}" has no such variant`);
      return [chosen, readInner(chosen, chosen)];
    }

    const fields = fieldsOf(type, structs);
    const values = new Map(fields.map((field) => [field.name, readInner(field.type, field.name)]));
    if (values.size < fields.length) throw new Error(`Two fields of "${type}" have the same name`);
    return Object.fromEntries(values);
  }

  private readName({ bytes, decoder }: Source): string {
    const start = decoder.getPosition();
    const name = this.fill(String(Name.fromABI(decoder)));
    bytes.set(Serializer.encode({ object: Name.from(name) }).array, start);
    return name;
  }
}

/** Returns the fields of a struct after those of the structs that it extends. */
function fieldsOf(type: string, structs: Types['structs']): Struct['fields'] {
  const lineage: Struct[] = [];
  for (let name = type; name; name = lineage.at(-1)?.base ?? '') {
    const struct = structs.get(name);
    if (!struct || lineage.length > MAX_DEPTH) throw new Error(`The type "${type}" is unknown`);
    lineage.push(struct);
  }
  return lineage.reverse().flatMap((struct) => struct.fields);
}

/** Returns the wallet's own ABI for the action if it has one that fits, and otherwise the one from a node. */
export async function abiOf(
  action: PackedAction,
  getAbi: (contract: string) => Promise<Abi>,
): Promise<Abi> {
  const abi = ownAbi(action);
  const isOwn = abi && (isKnownAction(action) || fitsOwnAbi(action));
  return isOwn ? abi : getAbi(action.account);
}
