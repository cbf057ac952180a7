// Only this file imports the chain's library, which is large. Load this file with `import()` where it is
// needed, so that a first visit does not wait for it.
import {
  ABI,
  type ABIDecoder,
  Name,
  PublicKey,
  Serializer,
  Signature,
  Transaction,
} from '@wharfkit/antelope';
import { ownAbi } from './ownAbis';
import type { PackedAction, PackedTransaction, PlainAction } from './transactions';

export * from '@wharfkit/antelope';

/**
 * The types whose values are checked, because the library reads "1,5 TOK" as 65 TOK and "alice!" as "alice",
 * and truncates numbers.
 */
const CHECKED_TYPES = /^(bool|name|asset|symbol|symbol_code|u?int(8|16|32|64|128)|varu?int32)$/;

/** @throws if the library would sign another value than the given one */
function checkExact(value: unknown, type: ABI.ResolvedType, path: string): void {
  if (value === undefined || value === null) return;
  const entries = type.isArray && Array.isArray(value) ? value : [value];
  for (const entry of entries) checkEntry(entry, type, path);
}

function checkEntry(value: unknown, type: ABI.ResolvedType, path: string): void {
  if (type.ref) {
    checkExact(value, type.ref, path);
  } else if (type.variant && Array.isArray(value)) {
    const chosen = type.variant.find(({ typeName }) => typeName === value[0]);
    if (chosen) checkExact(value[1], chosen, path);
  } else if (type.fields) {
    const record = value as Record<string, unknown>;
    for (const field of type.allFields ?? []) {
      checkExact(record[field.name], field.type, `${path}.${field.name}`);
    }
  } else if (type.name === 'bytes') {
    // The library encodes an object as no bytes at all.
    const isHex = typeof value === 'string' && /^([0-9a-f]{2})*$/i.test(value);
    if (!isHex) throw new Error(`${path} is not hexadecimal`);
  } else if (CHECKED_TYPES.test(type.name)) {
    if (readAs(value, type.name) !== String(value)) {
      throw new Error(`${path}: "${value}" is not of type ${type.name}`);
    }
  }
}

/** Returns a value as the library reads it, or undefined if the library refuses it. */
function readAs(value: unknown, type: string): string | undefined {
  try {
    return String(Serializer.decode({ data: Serializer.encode({ object: value, type }), type }));
  } catch {
    return undefined;
  }
}

function checkName(text: string): void {
  if (String(Name.from(text)) !== text) throw new Error(`"${text}" is not a name`);
}

function requireOwnAbi(action: PlainAction | PackedAction): ABI {
  const abi = ownAbi(action);
  if (!abi)
    throw new Error(
      `The wallet does not create the action "${action.name}" of "${action.account}"`,
    );
  return ABI.from(abi as Partial<ABI.Def>);
}

/** Serialises the data of an action that the wallet itself creates. */
export function packAction(action: PlainAction): PackedAction {
  const { account, name, authorization, data } = action;
  const signers = authorization.flatMap(({ actor, permission }) => [actor, permission]);
  for (const text of [account, name, ...signers]) checkName(text);

  const abi = requireOwnAbi(action);
  checkExact(data, abi.resolveType(name), name);
  const packed = Serializer.encode({ object: data, type: name, abi });
  return { account, name, authorization, data: packed.hexString };
}

function unpack(action: PackedAction, abi: ABI): PlainAction {
  const type = abi.getActionType(action.name);
  if (!type) throw new Error(`The contract "${action.account}" has no action "${action.name}"`);
  const data = Serializer.decode({ data: action.data, type, abi });
  return { ...action, data: JSON.parse(JSON.stringify(data)) };
}

/** Decodes an action that the wallet itself can create. Names and amounts become strings. */
export const unpackAction = (action: PackedAction): PlainAction =>
  unpack(action, requireOwnAbi(action));

/**
 * Returns whether the wallet's own ABI fits the action exactly. For a "transfer" of an unknown contract this is
 * the ABI of ordinary tokens, which may not fit.
 */
export function fitsOwnAbi(action: PackedAction): boolean {
  try {
    return packAction(unpackAction(action)).data === action.data.toLowerCase();
  } catch {
    return false;
  }
}

/** Returns whether the list contains the key, in its legacy or its current format. */
export function isAmongKeys(key: string, keys: readonly string[]): boolean {
  try {
    return keys.includes(key) || keys.some((other) => PublicKey.from(other).equals(key));
  } catch {
    return false;
  }
}

export function packTransaction(transaction: PackedTransaction): Uint8Array {
  const { expiration, transaction_extensions = [], ...rest } = transaction;
  const object = Transaction.from({
    ...rest,
    expiration: expiration.replace(/Z$/, ''),
    transaction_extensions: transaction_extensions.map(([type, data]) => ({ type, data })),
  });
  return Serializer.encode({ object }).array;
}

export const packContextFreeData = (data: readonly string[]): Uint8Array =>
  Serializer.encode({ object: data, type: 'bytes[]' }).array;

/**
 * The maximum size of keys and signatures. Only those of passkeys vary in size, because they contain a host
 * or data from the browser.
 */
const MAX_KEY_BYTES = 1024;

/**
 * Makes the library refuse long keys and signatures when it decodes them. They come from links, messages and
 * transactions of strangers, and converting 60 KB to base 58 takes half a minute.
 */
function limitSize<Value extends PublicKey | Signature>(type: {
  fromABI(decoder: ABIDecoder): Value;
}): void {
  const decode = type.fromABI.bind(type);
  type.fromABI = (decoder) => {
    const value = decode(decoder);
    if (value.data.length > MAX_KEY_BYTES) throw new Error('The key is too long');
    return value;
  };
}
limitSize(PublicKey);
limitSize(Signature);
