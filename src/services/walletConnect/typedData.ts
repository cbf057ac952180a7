import type { EvmTypedData } from '@libs/evm/types';
import { isObject } from '@libs/http/isObject';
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
 * Matches names of types and fields. Brackets, commas and blanks could make one type look like
 * another. The signer cannot handle a field "__proto__": it would sign another value than the one
 * on screen.
 */
const NAME = /^(?!__proto__$)[\w$:.-]{1,100}$/;
/** Limits the name of a type together with its brackets. */
const MAX_TYPE_LENGTH = 200;
const ARRAY_SUFFIX = /\[\d*\]$/;
const ARRAY_SUFFIXES = /(\[\d*\])+$/;
/** Real data have only a few levels. */
const MAX_DEPTH = 32;
/** Limits the paths from the primary type to each field. Real data have only a few dozen. */
const MAX_PATHS = 1000;
/** Limits the characters of all values and their paths, which the sheet has to render at once. */
const MAX_SHOWN_LENGTH = 300_000;

/**
 * Reads EIP-712 data, and keeps only what the signature covers: a site may add fields and types
 * that are never signed, only to show something harmless on the screen.
 */
export function getSignTypedDataParamsData(given: unknown): Required<EvmTypedData> {
  const data = typeof given === 'string' ? parse(given) : given;
  if (!isObject(data) || !isObject(data.types)) throw new UnreadableError('types');
  const { primaryType, message, domain, types: declared } = data;
  if (typeof primaryType !== 'string' || isAtomic(primaryType) || !NAME.test(primaryType)) {
    throw new UnreadableError('primaryType');
  }
  const types = typesUsedBy(primaryType, declared);
  limitPaths(primaryType, types);
  const context = { types, remainingLength: MAX_SHOWN_LENGTH };
  return {
    primaryType,
    types: Object.fromEntries(types),
    domain: readStruct(domain, domainFields(domain, declared), context, ['domain']),
    message: readStruct(message, types.get(primaryType) ?? [], context, ['message']),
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
    const { name, type } = isObject(field) ? field : ({} as Record<string, unknown>);
    const isNamed = typeof name === 'string' && NAME.test(name);
    if (isNamed && typeof type === 'string' && type.length <= MAX_TYPE_LENGTH) {
      return { name, type };
    }
    throw new UnreadableError('types');
  });
}

/**
 * Returns the primary type and all types that it uses. The signer ignores `primaryType`, and signs the
 * type that no other type uses: among the returned types this is always the primary type.
 */
function typesUsedBy(primaryType: string, declared: Record<string, unknown>) {
  const used = new Map([[primaryType, fieldsOf(primaryType, declared)]]);
  for (const fields of used.values()) {
    for (const field of fields) {
      const type = field.type.replace(ARRAY_SUFFIXES, '');
      if (!isAtomic(type) && !used.has(type)) used.set(type, fieldsOf(type, declared));
    }
  }
  // The signer leaves this type out, so the message must not use it.
  if (used.has(DOMAIN)) throw new UnreadableError('types');
  return used;
}

/**
 * Rejects types with too many paths, because the signer follows all of them. A few dozen types can have
 * billions of paths, or a cycle.
 */
function limitPaths(primaryType: string, types: UsedTypes): void {
  /** The last type of each path. */
  const paths = [primaryType];
  for (const lastType of paths) {
    if (paths.length > MAX_PATHS) throw new UnreadableError('types');
    for (const { type } of types.get(lastType) ?? []) paths.push(type.replace(ARRAY_SUFFIXES, ''));
  }
}

/**
 * Returns the fields of the domain. The signer accepts only the standard fields in their standard
 * order, so others are rejected.
 */
function domainFields(domain: unknown, declared: Record<string, unknown>): Types[string] {
  if (declared[DOMAIN] === undefined) {
    return STANDARD_DOMAIN.filter(
      ({ name }) => isObject(domain) && (domain[name] ?? null) !== null,
    );
  }
  const fields = fieldsOf(DOMAIN, declared);
  const standard = STANDARD_DOMAIN.filter(({ name }) =>
    fields.some((field) => field.name === name),
  );
  if (JSON.stringify(fields) !== JSON.stringify(standard)) throw new UnreadableError(DOMAIN);
  return fields;
}

type UsedTypes = ReadonlyMap<string, Types[string]>;

interface ReadContext {
  types: UsedTypes;
  /** How many characters the values that are still to be read may have. */
  remainingLength: number;
}

function readStruct(value: unknown, fields: Types[string], context: ReadContext, path: string[]) {
  if (!isObject(value)) throw new UnreadableError(path.join('.'));
  return Object.fromEntries(
    fields.map(({ name, type }) => [name, readValue(value[name], type, context, [...path, name])]),
  );
}

function readValue(value: unknown, type: string, context: ReadContext, path: string[]): unknown {
  const field = path.join('.');
  context.remainingLength -= field.length + (typeof value === 'string' ? value.length : 1);
  if (context.remainingLength < 0) throw new UnreadableError('size');
  if (path.length > MAX_DEPTH) throw new UnreadableError(field);
  if (ARRAY_SUFFIX.test(type)) {
    if (!Array.isArray(value)) throw new UnreadableError(field);
    const entryType = type.replace(ARRAY_SUFFIX, '');
    return value.map((entry, index) => readValue(entry, entryType, context, [...path, `${index}`]));
  }
  const fields = context.types.get(type);
  if (fields) return readStruct(value, fields, context, path);
  if (type === 'address') return readAddress(value, field);
  if (type.startsWith('bytes')) return readBytes(value, field);
  if (type.includes('int')) return readInteger(value, field, { isSigned: type.startsWith('int') });
  // The signer would read the string "false" as true.
  if (typeof value === (type === 'bool' ? 'boolean' : 'string')) return value;
  throw new UnreadableError(field);
}
