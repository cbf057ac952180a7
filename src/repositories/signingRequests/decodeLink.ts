import { SigningRequest } from '@wharfkit/signing-request';
import { deflateRaw, Inflate } from 'pako';
import { getErrorMessage } from '@/lib/errors';
import { translate } from '@/translations/translate';
import { EOSIO, NORVIX_MAINNET_SCHEME, NORVIX_TESTNET_SCHEME } from '@/types/chains';
import { MSIG_CONTRACT } from '@/types/contractNames';
import { refuseBlacklisted } from './blacklist';

const SUPPORTED_SCHEMES: readonly string[] = [NORVIX_MAINNET_SCHEME, NORVIX_TESTNET_SCHEME];

/** The maximum size of a transaction on the chains of this family. */
const MAX_BYTES = 512 * 1024;
/** The user must read a row for each action, and each can need the ABI of another contract from a node. */
const MAX_ACTIONS = 100;
/** The maximum number of info entries of a request, and of signers of an action. Sites need only a few. */
const MAX_ENTRIES = 100;
/**
 * The maximum number of placeholders in a callback. Each can be replaced by the whole request: with thousands of them the
 * response to a payment would fill the memory and end the app, and the user would not learn that it was made.
 */
const MAX_PLACEHOLDERS = 20;
/**
 * The maximum length of a callback, to which even a refusal is sent. From a compressed message of 800 bytes, the phone
 * would otherwise upload half a megabyte.
 */
const MAX_CALLBACK_LENGTH = 10_000;
/** The maximum size of all actions' data together, because each byte could become a row. */
const MAX_DATA_BYTES = 64 * 1024;
/** These actions contain a contract or a transaction, and may be larger. */
const LARGE_ACTIONS = [`${EOSIO}:setcode`, `${EOSIO}:setabi`, `${MSIG_CONTRACT}:propose`];
export const CANNOT_SHOW = 'The wallet cannot show this transaction';
const TOO_LARGE = 'The request is too large';
const damaged = (cause?: unknown) => new Error(translate('signingRequest.damagedLink'), { cause });

export interface LinkNetwork {
  /** The scheme is undefined while a network of another family is selected. */
  scheme?: string;
  chainId?: string;
}

/** Decompresses data up to the maximum size, because it can expand a thousandfold. */
function inflateRaw(data: Uint8Array): Uint8Array {
  const inflater = new Inflate({ raw: true });
  const keepChunk = inflater.onData.bind(inflater);
  let length = 0;
  inflater.onData = (chunk) => {
    length += (chunk as Uint8Array).length;
    if (length > MAX_BYTES) throw new Error(TOO_LARGE);
    keepChunk(chunk);
  };
  inflater.push(data, true);
  if (inflater.err || !inflater.result) throw damaged();
  return inflater.result as Uint8Array;
}

/** Decodes the request in a link, without asking a node. */
export function decodeLink(uri: string, network: LinkNetwork): SigningRequest {
  if (!uri) throw new Error('No handleable URI');
  const [scheme = ''] = uri.split(':', 1);
  if (!SUPPORTED_SCHEMES.includes(scheme)) {
    throw new Error(`Scheme must be ${SUPPORTED_SCHEMES.join(' or ')}`);
  }
  if (scheme !== network.scheme) throw new Error(translate('errors.invalidNetwork'));
  if (uri.length > MAX_BYTES) throw new Error(TOO_LARGE);
  // The library reads any other character as "A", which would change the request.
  if (!/^[a-z-]+:(\/\/)?[\w+/-]+$/.test(uri)) throw damaged();
  try {
    const request = SigningRequest.from(uri, { zlib: { inflateRaw, deflateRaw } });
    if (request.data.callback.length > MAX_CALLBACK_LENGTH) throw new Error(TOO_LARGE);
    return request;
  } catch (cause) {
    // The library's own messages contain types and offsets.
    throw getErrorMessage(cause) === TOO_LARGE ? cause : damaged(cause);
  }
}

/** @throws unless the wallet may show this request to its user */
export function checkRequest(request: SigningRequest, network: LinkNetwork): void {
  if (request.isMultiChain()) throw new Error('Multichain not supported');
  if (String(request.getChainId()) !== network.chainId) {
    throw new Error(translate('errors.invalidNetwork'));
  }
  const { info, callback } = request.data;
  const placeholderCount = callback.split('{{').length - 1;
  if (info.length > MAX_ENTRIES || placeholderCount > MAX_PLACEHOLDERS) throw new Error(TOO_LARGE);
  if (request.isIdentity()) return;

  const { actions, context_free_actions, transaction_extensions, delay_sec } =
    request.getRawTransaction();
  const hasManySigners = actions.some(({ authorization }) => authorization.length > MAX_ENTRIES);
  if (actions.length > MAX_ACTIONS || hasManySigners) throw new Error(TOO_LARGE);
  const limitedActions = actions.filter(
    ({ account, name }) => !LARGE_ACTIONS.includes(`${account}:${name}`),
  );
  const size = limitedActions.reduce((sum, { data }) => sum + data.length, 0);
  if (size > MAX_DATA_BYTES) throw new Error(TOO_LARGE);
  for (const { account, name } of actions) refuseBlacklisted(String(account), String(name));
  const hasHiddenParts =
    context_free_actions.length > 0 || transaction_extensions.length > 0 || !delay_sec.equals(0);
  if (hasHiddenParts || actions.length === 0) throw new Error(CANNOT_SHOW);
}
