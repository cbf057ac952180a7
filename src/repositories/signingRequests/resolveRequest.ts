import type { Abi } from '@libs/chain-api/abi';
import { ActionReader, abiOf } from '@libs/chain-api/actionReader';
import {
  ABIDecoder,
  type Action,
  Asset,
  Bytes,
  fitsOwnAbi,
  Name,
  PermissionLevel,
  Transaction,
} from '@libs/chain-api/antelope';
import { isKnownAction } from '@libs/chain-api/ownAbis';
import type { PackedAction, PermissionLevel as Signer } from '@libs/chain-api/transactions';
import {
  PlaceholderName,
  PlaceholderPermission,
  ResolvedSigningRequest,
  type SigningRequest,
} from '@wharfkit/signing-request';
import { translate } from '@/translations/translate';
import type { NorvixTransactionRepository } from '@/types/repositories';
import type { LinkRequest } from '@/types/signingRequests';
import { TRANSACT_BLOCKS_BEHIND, TRANSACT_EXPIRE_SECONDS } from '../constants';
import { refuseBlacklistedProposal } from './blacklist';
import { CANNOT_SHOW } from './decodeLink';

type Chain = Pick<NorvixTransactionRepository, 'getAbi' | 'generateTapos'>;

/**
 * A proof of identity expires after this time. The library's default of one minute can pass while the user
 * reads.
 */
const IDENTITY_LIFETIME_S = 600;

/** The maximum number of rows that the sheet shows for a request. */
const MAX_ROWS = 1000;

const toPackedAction = ({ account, name, authorization, data }: Action): PackedAction => ({
  account: String(account),
  name: String(name),
  authorization: authorization.map(({ actor, permission }) => ({
    actor: String(actor),
    permission: String(permission),
  })),
  data: data.hexString,
});

/** Completes the request for its signer, and decodes the bytes that will be signed. */
export async function resolveRequest(
  request: SigningRequest,
  signer: Signer,
  chain: Chain,
): Promise<Pick<LinkRequest, 'resolved' | 'actions' | 'proof'>> {
  if (request.isIdentity()) return resolveIdentity(request, signer);

  const requested = request.getRawTransaction();
  const packedActions = requested.actions.map(toPackedAction);
  if (packedActions.some(isDisguisedTransfer)) throw new Error(CANNOT_SHOW);
  const [abis, header] = await Promise.all([
    Promise.all(packedActions.map((action) => abiOf(action, chain.getAbi.bind(chain)))),
    request.requiresTapos()
      ? chain.generateTapos({}, TRANSACT_EXPIRE_SECONDS, undefined, TRANSACT_BLOCKS_BEHIND)
      : {},
  ]);
  const decoded = decodeFor(signer, packedActions, abis);
  const actions = decoded.map(({ plain }) => plain);
  const rowCount = actions.reduce((sum, { data }) => sum + Object.keys(data).length, 0);
  if (rowCount > MAX_ROWS) throw new Error(CANNOT_SHOW);
  actions.forEach(refuseBlacklistedProposal);

  const transaction = Transaction.from({
    ...requested,
    ...header,
    actions: decoded.map(({ packed }) => packed),
  });
  const resolved = new ResolvedSigningRequest(
    request,
    PermissionLevel.from(signer),
    transaction,
    { ...requested, actions: [], context_free_actions: [] },
    request.getChainId(),
  );
  return { resolved, actions };
}

/** Decodes the actions, in which placeholders are replaced by the signer. */
function decodeFor(signer: Signer, actions: PackedAction[], abis: Abi[]) {
  const fill = (name: string) => {
    if (name === String(PlaceholderName)) return signer.actor;
    return name === String(PlaceholderPermission) ? signer.permission : name;
  };
  const reader = new ActionReader(fill);
  return actions.map((action, index) => {
    const authorization = action.authorization.map(({ actor, permission }) => ({
      actor: fill(actor),
      // Old sites use the same placeholder for both.
      permission: permission === String(PlaceholderName) ? signer.permission : fill(permission),
    }));
    try {
      return reader.read({ ...action, authorization }, abis[index] as Abi);
    } catch (cause) {
      throw new Error(CANNOT_SHOW, { cause });
    }
  });
}

function resolveIdentity(request: SigningRequest, signer: Signer) {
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
