import { ABI, type Action, Serializer } from '@libs/chain-api/antelope';
import type { Abi } from '@libs/chain-api/nodeClient';
import { isKnownAction, ownForm } from '@libs/chain-api/ownForms';
import type { PackedAction, PermissionLevel, PlainAction } from '@libs/chain-api/transactionApi';
import type { ResolvedSigningRequest, SigningRequest } from '@wharfkit/signing-request';
import { translate } from '@/translations/translate';
import type { NorvixTransactionRepository } from '@/types/repositories';
import { TRANSACT_BLOCKS_BEHIND, TRANSACT_EXPIRE_SECONDS } from '../constants';

type Chain = Pick<NorvixTransactionRepository, 'getAbi' | 'generateTapos' | 'readRequestedAction'>;

/** How long a proof of identity holds. The codec's minute can pass while the user reads. */
const IDENTITY_SECONDS = 600;

const toAbi = (abi: Abi) => ABI.from(abi as Partial<ABI.Def>);

export const packedActionsOf = ({ transaction }: ResolvedSigningRequest): PackedAction[] =>
  transaction.actions.map(packed);

const packed = ({ account, name, authorization, data }: Action): PackedAction => ({
  account: String(account),
  name: String(name),
  authorization: authorization.map(({ actor, permission }) => ({
    actor: String(actor),
    permission: String(permission),
  })),
  data: data.hexString,
});

/** The request filled in for its signer, and what its bytes then say. */
export async function resolveRequest(
  request: SigningRequest,
  signer: PermissionLevel,
  chain: Chain,
): Promise<{ resolved: ResolvedSigningRequest; actions: PlainAction[] }> {
  if (request.isIdentity()) return { resolved: resolveIdentity(request, signer), actions: [] };

  const [abis, header] = await Promise.all([
    abisOf(request.getRawActions().map(packed), chain),
    request.requiresTapos()
      ? chain.generateTapos({}, TRANSACT_EXPIRE_SECONDS, undefined, TRANSACT_BLOCKS_BEHIND, false)
      : {},
  ]);
  const resolved = request.resolve(abis, signer, header);
  const actions = packedActionsOf(resolved);
  if (actions.some(isPaddedTransfer)) throw new Error('The wallet cannot show this transaction');
  return {
    resolved,
    actions: await Promise.all(actions.map((action) => chain.readRequestedAction(action))),
  };
}

function resolveIdentity(request: SigningRequest, signer: PermissionLevel) {
  // One key may hold several accounts, and the sheet speaks of the current one.
  const desiredAccount = String(request.getIdentity() ?? signer.actor);
  if (desiredAccount !== signer.actor) {
    const accounts = { desiredAccount, walletAccount: signer.actor };
    throw new Error(translate('errors.accountMismatch.message', accounts));
  }
  return request.resolve(new Map(), signer, { expire_seconds: IDENTITY_SECONDS });
}

/** By contract. No node is asked about one of which the wallet carries all that is called. */
async function abisOf(actions: PackedAction[], chain: Chain): Promise<Map<string, ABI>> {
  const abiOf = async (contract: string): Promise<[string, ABI]> => {
    const called = actions.filter(({ account }) => account === contract);
    const forms = called.flatMap((action) => (isKnownAction(action) && ownForm(action)) || []);
    if (forms[0] && forms.length === called.length) {
      const structs = forms.flatMap((form) => form.structs);
      const named = forms.flatMap((form) => form.actions);
      return [contract, toAbi({ ...forms[0], structs, actions: named })];
    }
    const abi = toAbi(await chain.getAbi(contract));
    for (const { name } of called) {
      const type = abi.getActionType(name);
      if (type) refuseHollowTypes(abi.resolveType(type));
    }
    return [contract, abi];
  };
  return new Map(await Promise.all([...new Set(actions.map(({ account }) => account))].map(abiOf)));
}

/** Whether a value of the type can be read without taking a byte. */
function isHollow({ ref, allFields }: ABI.ResolvedType, depth = 0): boolean {
  if (!ref) return allFields?.every(({ type }) => type.isExtension) ?? false;
  if (ref.isExtension || depth > 32) return true;
  return !ref.isArray && !ref.isOptional && isHollow(ref, depth + 1);
}

/** Anybody can publish an ABI. With a hollow type, five bytes are a list of four billion records. */
function refuseHollowTypes(root: ABI.ResolvedType): void {
  const types = new Set([root]);
  for (const type of types) {
    const fields = type.allFields?.map((field) => field.type) ?? [];
    const alternatives = [...(type.variant ?? []), ...(type.ref ? [type.ref] : [])];
    const isEndless = (type.isArray && isHollow(type)) || fields.some((field) => isHollow(field));
    if (isEndless) throw new Error('The wallet cannot show this transaction');
    for (const inner of [...fields, ...alternatives]) types.add(inner);
  }
}

/** A token contract ignores bytes behind a transfer, but they would let a node name its fields. */
function isPaddedTransfer(action: PackedAction): boolean {
  const form = !isKnownAction(action) && ownForm(action);
  if (!form) return false;
  const as = { type: action.name, abi: toAbi(form) };
  try {
    const object = Serializer.decode({ data: action.data, ...as });
    return Serializer.encode({ object, ...as }).hexString !== action.data;
  } catch {
    return false;
  }
}
