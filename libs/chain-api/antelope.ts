// The only file that imports the chain's library, which is heavy: load this one with
// `await import(...)` wherever it is needed, so that a first visit does not wait for it.
import { ABI, Name, Serializer, Transaction } from '@wharfkit/antelope';
import type { Abi } from './nodeClient';
import type { PackedAction, PackedTransaction, PlainAction } from './transactionApi';
import { withKnownTransfer } from './transfers';

export * from '@wharfkit/antelope';

/** The library reads "1,5 TOK" as 65 TOK, "alice!" as "alice" and cuts numbers to their width. */
const EXACT = /^(bool|name|asset|symbol|symbol_code|u?int(8|16|32|64|128)|varu?int32)$/;

/** @throws when a value would be signed as another one than what stands there */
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
  } else if (EXACT.test(type.name)) {
    if (readAs(value, type.name) !== String(value)) {
      throw new Error(`${path}: "${value}" is no ${type.name}`);
    }
  }
}

/** The text of a value after the library has read it; nothing when it refuses. */
function readAs(value: unknown, type: string): string | undefined {
  try {
    return String(Serializer.decode({ data: Serializer.encode({ object: value, type }), type }));
  } catch {
    return undefined;
  }
}

function checkName(text: string): void {
  if (String(Name.from(text)) !== text) throw new Error(`"${text}" is no name`);
}

/** The action with its data in hexadecimal digits, as the contract reads it. */
export function packAction(action: PlainAction, abi: Abi): PackedAction {
  const { account, name, authorization, data } = action;
  const signers = authorization.flatMap(({ actor, permission }) => [actor, permission]);
  for (const text of [account, name, ...signers]) checkName(text);

  const contract = ABI.from(withKnownTransfer(abi, action) as Partial<ABI.Def>);
  const type = contract.getActionType(name);
  if (!type) throw new Error(`The contract "${account}" has no action "${name}"`);
  checkExact(data, contract.resolveType(type), name);
  const packed = Serializer.encode({ object: data, type, abi: contract });
  return { account, name, authorization, data: packed.hexString };
}

/** What a packed action says: its data as a record in which names and amounts are texts. */
export function unpackAction(action: PackedAction, abi: Abi): PlainAction {
  const contract = ABI.from(abi as Partial<ABI.Def>);
  const type = contract.getActionType(action.name) ?? '';
  const data = Serializer.decode({ data: action.data, type, abi: contract });
  return { ...action, data: JSON.parse(JSON.stringify(data)) };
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
