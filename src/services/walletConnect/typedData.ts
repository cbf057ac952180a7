import { isRecord } from '@libs/chain-api/rpcError';
import type { EvmTypedData } from '@libs/evm/types';
import { readAddress, readBytes, readInteger, UnreadableError } from './values';

type Types = EvmTypedData['types'];

const DOMAIN = 'EIP712Domain';
const STANDARD_DOMAIN = [
  { name: 'name', type: 'string' },
  { name: 'version', type: 'string' },
  { name: 'chainId', type: 'uint256' },
  { name: 'verifyingContract', type: 'address' },
  { name: 'salt', type: 'bytes32' },
];

/**
 * Without brackets, commas and blanks, with which one type could be spelled like another. The signer
 * loses a field called "__proto__" as it copies the message, and signs true for its false.
 */
const NAME = /^(?!__proto__$)[\w$:.-]{1,100}$/;
/** Characters of a type's name and all its brackets. */
const MAX_TYPE = 200;
const LIST = /\[\d*\]$/;
const LISTS = /(\[\d*\])+$/;
/** Real data nest a few levels deep. */
const MAX_DEPTH = 32;
/** Ways from the primary type through the others. Real data have a handful. */
const MAX_WAYS = 1000;
/** Characters of all values, each with the names that lead to it: so much the sheet lists at once. */
const MAX_SHOWN = 300_000;

/**
 * EIP-712 data, cut down to what the signature covers: a site may add fields and types that are
 * never signed, to put something harmless on the screen. Each value has one spelling.
 */
export function getSignTypedDataParamsData(given: unknown): Required<EvmTypedData> {
  const data = typeof given === 'string' ? parse(given) : given;
  if (!isRecord(data) || !isRecord(data.types)) throw new UnreadableError('types');
  const { primaryType, message, domain, types: declared } = data;
  if (typeof primaryType !== 'string' || isAtomic(primaryType) || !NAME.test(primaryType)) {
    throw new UnreadableError('primaryType');
  }
  const types = typesUsedBy(primaryType, declared);
  refuseMaze(primaryType, types);
  const room = { left: MAX_SHOWN };
  return {
    primaryType,
    types: Object.fromEntries(types),
    domain: readStruct(domain, domainFields(domain, declared), { types, room }, ['domain']),
    message: readStruct(message, types.get(primaryType) ?? [], { types, room }, ['message']),
  };
}

function parse(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    throw new UnreadableError('JSON');
  }
}

const isAtomic = (type: string) => /^(address|bool|string|bytes\d*|u?int\d*)$/.test(type);

function fieldsOf(type: string, declared: Record<string, unknown>): Types[string] {
  const fields = declared[type];
  if (!NAME.test(type) || !Array.isArray(fields)) throw new UnreadableError('types');
  return fields.map((field) => {
    const { name, type } = isRecord(field) ? field : ({} as Record<string, unknown>);
    const isNamed = typeof name === 'string' && NAME.test(name);
    if (isNamed && typeof type === 'string' && type.length <= MAX_TYPE) {
      return { name, type };
    }
    throw new UnreadableError('types');
  });
}

/** The signer takes the type that no other one uses for the primary type: now that is the named one. */
function typesUsedBy(primaryType: string, declared: Record<string, unknown>) {
  const used = new Map([[primaryType, fieldsOf(primaryType, declared)]]);
  for (const fields of used.values()) {
    for (const field of fields) {
      const type = field.type.replace(LISTS, '');
      if (!isAtomic(type) && !used.has(type)) used.set(type, fieldsOf(type, declared));
    }
  }
  if (used.has(DOMAIN)) throw new UnreadableError('types');
  return used;
}

/** The signer goes every way through the types: a few dozen of them can have billions, or no end. */
function refuseMaze(primaryType: string, types: UsedTypes): void {
  const ways = [primaryType];
  for (const way of ways) {
    if (ways.length > MAX_WAYS) throw new UnreadableError('types');
    for (const { type } of types.get(way) ?? []) {
      const entryType = type.replace(LISTS, '');
      if (types.has(entryType)) ways.push(entryType);
    }
  }
}

/** The signer knows the standard fields in their standard order, and no other kind of domain. */
function domainFields(domain: unknown, declared: Record<string, unknown>): Types[string] {
  if (declared[DOMAIN] === undefined) {
    return STANDARD_DOMAIN.filter(
      ({ name }) => isRecord(domain) && (domain[name] ?? null) !== null,
    );
  }
  const fields = fieldsOf(DOMAIN, declared);
  const standard = STANDARD_DOMAIN.filter(({ name }) => fields.some((one) => one.name === name));
  if (JSON.stringify(fields) !== JSON.stringify(standard)) throw new UnreadableError(DOMAIN);
  return fields;
}

type UsedTypes = ReadonlyMap<string, Types[string]>;

interface Reading {
  types: UsedTypes;
  room: { left: number };
}

function readStruct(value: unknown, fields: Types[string], reading: Reading, path: string[]) {
  if (!isRecord(value)) throw new UnreadableError(path.join('.'));
  return Object.fromEntries(
    fields.map(({ name, type }) => [name, readValue(value[name], type, reading, [...path, name])]),
  );
}

function readValue(value: unknown, type: string, reading: Reading, path: string[]): unknown {
  const field = path.join('.');
  const { types, room } = reading;
  room.left -= field.length + (typeof value === 'string' ? value.length : 1);
  if (room.left < 0) throw new UnreadableError('size');
  if (path.length > MAX_DEPTH) throw new UnreadableError(field);
  if (LIST.test(type)) {
    if (!Array.isArray(value)) throw new UnreadableError(field);
    const entryType = type.replace(LIST, '');
    return value.map((entry, index) => readValue(entry, entryType, reading, [...path, `${index}`]));
  }
  const fields = types.get(type);
  if (fields) return readStruct(value, fields, reading, path);
  if (type === 'address') return readAddress(value, field);
  if (type.startsWith('bytes')) return readBytes(value, field);
  if (type.includes('int')) return readInteger(value, field, { isSigned: type.startsWith('int') });
  // The signer would take the string "false" for true.
  if (typeof value === (type === 'bool' ? 'boolean' : 'string')) return value;
  throw new UnreadableError(field);
}
