import { SigningRequest } from '@wharfkit/signing-request';
import { deflateRaw, Inflate } from 'pako';
import { getErrorMessage } from '@/lib/errors';
import { translate } from '@/translations/translate';
import { EOSIO, NORVIX_MAINNET_SCHEME, NORVIX_TESTNET_SCHEME } from '@/types/chains';
import { MSIG_CONTRACT } from '@/types/contractNames';
import { refuseBlacklisted } from './blacklist';

const SUPPORTED_SCHEMES: readonly string[] = [NORVIX_MAINNET_SCHEME, NORVIX_TESTNET_SCHEME];

/** The largest transaction that a chain of this family takes. */
const MAX_BYTES = 512 * 1024;
/** Each is a row that the user has to read, and may be a contract to ask the node about. */
const MAX_ACTIONS = 100;
/** Entries of the info of a request, and signers of an action. Sites need a few. */
const MAX_ENTRIES = 100;
/** Bytes of all actions that carry no contract: each byte could be a row of its own. */
const MAX_DATA = 64 * 1024;
const CONTRACT_CARRIERS = [`${EOSIO}:setcode`, `${EOSIO}:setabi`, `${MSIG_CONTRACT}:propose`];
export const CANNOT_SHOW = 'The wallet cannot show this transaction';
const DAMAGED = 'The link is damaged or cut off';
const TOO_LARGE = 'The request is too large';

export interface LinkNetwork {
  /** Absent while a network of another family is selected. */
  scheme?: string;
  chainId?: string;
}

/** A few hundred bytes can inflate to gigabytes, so this stops as soon as there are too many. */
function inflateRaw(data: Uint8Array): Uint8Array {
  const inflater = new Inflate({ raw: true });
  const keep = inflater.onData.bind(inflater);
  let length = 0;
  inflater.onData = (chunk) => {
    length += (chunk as Uint8Array).length;
    if (length > MAX_BYTES) throw new Error(TOO_LARGE);
    keep(chunk);
  };
  inflater.push(data, true);
  if (inflater.err || !inflater.result) throw new Error(DAMAGED);
  return inflater.result as Uint8Array;
}

/** The request in a link. Needs no network. */
export function decodeLink(uri: string, network: LinkNetwork): SigningRequest {
  if (!uri) throw new Error('No handleable URI');
  const [scheme = ''] = uri.split(':', 1);
  if (!SUPPORTED_SCHEMES.includes(scheme)) {
    throw new Error(`Scheme must be ${SUPPORTED_SCHEMES.join(' or ')}`);
  }
  if (scheme !== network.scheme) throw new Error(translate('errors.invalidNetwork'));
  if (uri.length > MAX_BYTES) throw new Error(TOO_LARGE);
  // The codec reads any other character as "A", which would make another request of it.
  if (!/^[a-z-]+:(\/\/)?[\w+/-]+$/.test(uri)) throw new Error(DAMAGED);
  try {
    return SigningRequest.from(uri, { zlib: { inflateRaw, deflateRaw } });
  } catch (cause) {
    // The codec's own messages name its types and offsets.
    throw getErrorMessage(cause) === TOO_LARGE ? cause : new Error(DAMAGED, { cause });
  }
}

/** @throws unless the wallet may offer this request to its user */
export function checkRequest(request: SigningRequest, network: LinkNetwork): void {
  if (request.isMultiChain()) throw new Error('Multichain not supported');
  if (String(request.getChainId()) !== network.chainId) {
    throw new Error(translate('errors.invalidNetwork'));
  }
  if (request.data.info.length > MAX_ENTRIES) throw new Error(TOO_LARGE);
  if (request.isIdentity()) return;

  const { actions, context_free_actions, transaction_extensions, delay_sec } =
    request.getRawTransaction();
  const hasManySigners = actions.some(({ authorization }) => authorization.length > MAX_ENTRIES);
  if (actions.length > MAX_ACTIONS || hasManySigners) throw new Error(TOO_LARGE);
  const ordinary = actions.filter(
    (one) => !CONTRACT_CARRIERS.includes(`${one.account}:${one.name}`),
  );
  const size = ordinary.reduce((sum, { data }) => sum + data.length, 0);
  if (size > MAX_DATA) throw new Error(TOO_LARGE);
  for (const { account, name } of actions) refuseBlacklisted(String(account), String(name));
  const hasUnseenParts =
    context_free_actions.length > 0 || transaction_extensions.length > 0 || !delay_sec.equals(0);
  if (hasUnseenParts || actions.length === 0) {
    throw new Error(CANNOT_SHOW);
  }
}
