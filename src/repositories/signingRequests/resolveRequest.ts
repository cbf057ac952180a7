import type { Abi } from '@libs/chain-api/abi';
import {
  ABI,
  ABIDecoder,
  type Action,
  Asset,
  Bytes,
  fitsOwnAbi,
  Name,
} from '@libs/chain-api/antelope';
import { isKnownAction, ownAbi } from '@libs/chain-api/ownAbis';
import type { PackedAction, PermissionLevel } from '@libs/chain-api/transactions';
import type { SigningRequest } from '@wharfkit/signing-request';
import { translate } from '@/translations/translate';
import type { NorvixTransactionRepository } from '@/types/repositories';
import type { LinkRequest } from '@/types/signingRequests';
import { TRANSACT_BLOCKS_BEHIND, TRANSACT_EXPIRE_SECONDS } from '../constants';
import { refuseBlacklistedProposal } from './blacklist';
import { CANNOT_SHOW } from './decodeLink';

type Chain = Pick<NorvixTransactionRepository, 'getAbi' | 'generateTapos' | 'readRequestedAction'>;

/**
 * A proof of identity expires after this time. The library's default of one minute can pass while the user
 * reads.
 */
const IDENTITY_LIFETIME_S = 600;

/**
 * The maximum number of fields of an action, and of all actions together. Anybody can publish a contract whose
 * action has 60,000 fields. Decoding them takes seconds, and the sheet would have a row for each.
 */
const MAX_FIELDS = 1000;

/** The maximum number of types of a contract. Resolving one of 20,000 types takes seconds. */
const MAX_TYPES = 2000;

/** Matches a long name. Resolving a type with 100,000 suffixes, such as "uint8[]?[]?", takes minutes. */
const LONG_NAME = /"[^"]{1000}/;

const toAbi = (abi: Abi) => ABI.from(abi as Partial<ABI.Def>);

const toPackedAction = ({ account, name, authorization, data }: Action): PackedAction => ({
  account: String(account),
  name: String(name),
  authorization: authorization.map(({ actor, permission }) => ({
    actor: String(actor),
    permission: String(permission),
  })),
  data: data.hexString,
});

/** Completes the request for its signer, and decodes the resulting bytes. */
export async function resolveRequest(
  request: SigningRequest,
  signer: PermissionLevel,
  chain: Chain,
): Promise<Pick<LinkRequest, 'resolved' | 'actions' | 'proof'>> {
  if (request.isIdentity()) return resolveIdentity(request, signer);

  const [abis, header] = await Promise.all([
    abisOf(request.getRawActions().map(toPackedAction), chain),
    request.requiresTapos()
      ? chain.generateTapos({}, TRANSACT_EXPIRE_SECONDS, undefined, TRANSACT_BLOCKS_BEHIND)
      : {},
  ]);
  const resolved = request.resolve(abis, signer, header);
  const actions = resolved.transaction.actions.map(toPackedAction);
  if (actions.some(isDisguisedTransfer)) throw new Error(CANNOT_SHOW);
  const shown = await Promise.all(actions.map((action) => chain.readRequestedAction(action)));
  const fieldCount = shown.reduce((sum, { data }) => sum + Object.keys(data).length, 0);
  if (fieldCount > MAX_FIELDS) throw new Error(CANNOT_SHOW);
  shown.forEach(refuseBlacklistedProposal);
  return { resolved, actions: shown };
}

function resolveIdentity(request: SigningRequest, signer: PermissionLevel) {
  // A key may belong to several accounts. The sheet shows the current one, so the user would not notice that
  // the proof is for another.
  const desiredAccount = String(request.getIdentity() ?? signer.actor);
  if (desiredAccount !== signer.actor) {
    const accounts = { desiredAccount, walletAccount: signer.actor };
    throw new Error(translate('errors.accountMismatch.message', accounts));
  }
  const resolved = request.resolve(new Map(), signer, { expire_seconds: IDENTITY_LIFETIME_S });
  const [signed] = resolved.resolvedTransaction.actions;
  const [level] = signed?.authorization ?? [];
  const proof = {
    scope: String(signed?.data.scope ?? ''),
    signer: `${level?.actor}@${level?.permission}`,
  };
  return { resolved, actions: [], proof };
}

/**
 * Returns the ABI of each called contract. It comes from a node only if the wallet does not know all of the
 * called actions.
 */
async function abisOf(actions: PackedAction[], chain: Chain): Promise<Map<string, ABI>> {
  const abiOf = async (contract: string): Promise<[string, ABI]> => {
    const called = actions.filter(({ account }) => account === contract);
    const ownAbis = called.filter(isKnownAction).flatMap((action) => ownAbi(action) ?? []);
    if (ownAbis[0] && ownAbis.length === called.length) {
      const structs = ownAbis.flatMap((abi) => abi.structs);
      const named = ownAbis.flatMap((abi) => abi.actions);
      return [contract, toAbi({ ...ownAbis[0], structs, actions: named })];
    }
    const abi = toAbi(await chain.getAbi(contract));
    const { structs, types, variants } = abi;
    if (structs.length + types.length + variants.length > MAX_TYPES) throw new Error(CANNOT_SHOW);
    if (LONG_NAME.test(JSON.stringify([structs, types, variants]))) throw new Error(CANNOT_SHOW);
    for (const { name, data } of called) {
      const type = abi.getActionType(name);
      if (type) refuseMaliciousTypes(abi.resolveType(type), data.length / 2);
    }
    return [contract, abi];
  };
  return new Map(await Promise.all([...new Set(actions.map(({ account }) => account))].map(abiOf)));
}

/**
 * Returns whether a value of the type can be serialised to zero bytes. For a list type it tells this about an
 * entry of the list.
 */
function canBeEmpty({ ref, allFields }: ABI.ResolvedType, depth = 0): boolean {
  // `ref` is the type of which this type is an alias.
  if (!ref) return allFields?.every(({ type }) => type.isExtension) ?? false;
  if (ref.isExtension || depth > 32) return true;
  // A list begins with its length, and an optional value with a flag.
  return !ref.isArray && !ref.isOptional && canBeEmpty(ref, depth + 1);
}

/** The maximum length of the names of fields and variants. */
const MAX_NAME_LENGTH = 100;
/**
 * The maximum length of an action's decoded text. A list repeats all names for each of its entries, and an entry of one
 * byte can be 28 structs that contain each other.
 */
const MAX_TEXT_LENGTH = 10_000_000;
/** The length of the punctuation and of the indentation beside a name. */
const LENGTH_BESIDE_NAME = 40;

/** Returns the length of the text around the first byte of a value, or of an entry if the type is a list. */
function textPerByte(type: ABI.ResolvedType, known: Map<ABI.ResolvedType, number>): number {
  const found = known.get(type);
  if (found !== undefined) return found;
  // This remains the result for a struct that contains itself, of which no value exists.
  known.set(type, Number.POSITIVE_INFINITY);
  // A list and an optional value begin with a byte of their own.
  const inner = (field: ABI.ResolvedType) =>
    field.isArray || field.isOptional ? 0 : textPerByte(field, known);
  const lengths = [
    ...(type.ref ? [inner(type.ref)] : []),
    ...(type.variant ?? []).map(({ name }) => name.length + LENGTH_BESIDE_NAME),
    ...(type.allFields ?? []).map(
      (field) => field.name.length + LENGTH_BESIDE_NAME + inner(field.type),
    ),
  ];
  const length = Math.max(0, ...lengths);
  known.set(type, length);
  return length;
}

/**
 * Throws for malicious types, since anybody can publish an ABI. If values of a type can be empty, five
 * bytes can be a list of four billion of them. A field named "__proto__" is signed, but does not appear in
 * the decoded object.
 */
function refuseMaliciousTypes(root: ABI.ResolvedType, byteCount: number): void {
  const types = new Set([root]);
  const knownLengths = new Map<ABI.ResolvedType, number>();
  let fieldCount = 0;
  for (const type of types) {
    const fields = type.allFields?.map((field) => field.type) ?? [];
    fieldCount += fields.length;
    // The fields of all types count, because the time for checking types that contain each other grows with the cube.
    if (fieldCount > MAX_FIELDS) throw new Error(CANNOT_SHOW);
    const alternatives = [...(type.variant ?? []), ...(type.ref ? [type.ref] : [])];
    // Fields that can be empty are refused even outside lists: a struct that has only such fields can be empty
    // too, and `canBeEmpty` does not notice that.
    const hasEmptyValues =
      (type.isArray && canBeEmpty(type)) || fields.some((field) => canBeEmpty(field));
    const hasBadNames = [...(type.allFields ?? []), ...(type.variant ?? [])].some(
      ({ name }) => name === '__proto__' || name.length > MAX_NAME_LENGTH,
    );
    const isTooLong = byteCount * textPerByte(type, knownLengths) > MAX_TEXT_LENGTH;
    if (hasEmptyValues || hasBadNames || isTooLong) throw new Error(CANNOT_SHOW);
    for (const inner of [...fields, ...alternatives]) types.add(inner);
  }
}

/**
 * Returns whether the action is a token transfer of an unknown contract that the wallet's ABI for ordinary
 * tokens does not fit. A token contract also accepts a transfer with additional bytes, or with a memo that is
 * not valid UTF-8. Only a node's ABI could decode these, so the node could choose the meaning of the fields.
 */
function isDisguisedTransfer(action: PackedAction): boolean {
  if (action.name !== 'transfer' || isKnownAction(action) || fitsOwnAbi(action)) return false;
  const data = new ABIDecoder(Bytes.from(action.data).array);
  try {
    for (const field of [Name, Name, Asset, Bytes]) field.fromABI(data);
    return true;
  } catch {
    return false;
  }
}
