import type { EvmTypedData } from '@libs/evm/types';
import { isObject } from '@libs/http/isObject';
import { hexToBytes } from '@noble/hashes/utils.js';
import { ethAddressRegex } from '@/types/patterns';
import type { WcRequestEvent } from '@/types/signingRequests';
import { hexChainIdToNumber, parseChain } from './chainIds';
import { EEthMethod } from './protocol';
import { getSignTypedDataParamsData } from './typedData';
import { isHexBytes, readAddress, readBytes, readInteger, UnreadableError } from './values';

export interface SiteTransaction {
  to?: string;
  data?: string;
  value?: bigint;
  gasPrice?: bigint;
  gasLimit?: bigint;
  nonce?: bigint;
}

/** A request for a signature. `account` is the one that the site expects to sign. */
export type SigningCall = { account?: string } & (
  | { kind: 'message'; message: string | Uint8Array; text: string }
  | { kind: 'transaction'; transaction: SiteTransaction; isBroadcast: boolean }
  | { kind: 'typedData'; data: Required<EvmTypedData> }
);

export type SiteCall =
  SigningCall | { kind: 'switch'; chainId: string } | { kind: 'unreadable'; field: string };

/**
 * Decodes a site's request. The sheet shows the result, and the wallet signs it: neither of them
 * reads the request itself, so that they cannot differ.
 */
export function readCall({ chainId, request }: WcRequestEvent['params']): SiteCall {
  const params: unknown[] = Array.isArray(request.params) ? request.params : [];
  try {
    switch (request.method) {
      case EEthMethod.PersonalSign: {
        const [account, message] = accountFirst(params[1], params[0]);
        return { kind: 'message', account, ...getSignParamsMessage(message) };
      }
      case EEthMethod.EthSignTypedData:
      case EEthMethod.EthSignTypedDataV4: {
        const [account, data] = accountFirst(params[0], params[1]);
        return { kind: 'typedData', account, data: getSignTypedDataParamsData(data) };
      }
      case EEthMethod.EthSendTransaction:
      case EEthMethod.EthSignTransaction: {
        const isBroadcast = request.method === EEthMethod.EthSendTransaction;
        return { kind: 'transaction', isBroadcast, ...readTransaction(params[0], chainId) };
      }
      case EEthMethod.SwitchChain: {
        const id = hexChainIdToNumber(isObject(params[0]) && params[0].chainId);
        if (!Number.isSafeInteger(id)) throw new UnreadableError('chainId');
        return { kind: 'switch', chainId: String(id) };
      }
      default:
        throw new UnreadableError('method');
    }
  } catch (error) {
    return {
      kind: 'unreadable',
      field: error instanceof UnreadableError ? error.message : 'params',
    };
  }
}

/** Nobody would read a longer message. */
const MAX_MESSAGE_LENGTH = 100_000;
/** No node accepts more data. The limit counts hexadecimal digits. */
const MAX_DATA_LENGTH = 300_000;

const isAccount = (value: unknown): value is string =>
  typeof value === 'string' && ethAddressRegex.test(value);

function readAccount(value: unknown): string | undefined {
  if (value === undefined || value === null) return undefined;
  if (isAccount(value)) return value;
  throw new UnreadableError('account');
}

/** Returns the account and the content. Some sites swap these two parameters. */
function accountFirst(account: unknown, content: unknown): [string | undefined, unknown] {
  const isSwapped = isAccount(content) && !isAccount(account) && account !== undefined;
  return isSwapped ? [content, account] : [readAccount(account), content];
}

/**
 * Decodes a message. A hexadecimal string stands for bytes, which are shown as text if they are
 * UTF-8.
 */
function getSignParamsMessage(given: unknown) {
  if (typeof given !== 'string' || given.length > MAX_MESSAGE_LENGTH) {
    throw new UnreadableError('message');
  }
  if (!isHexBytes(given)) return { message: given, text: given };
  const digits = given.slice(2);
  return { message: hexToBytes(digits), text: decodeUtf8(digits) ?? given };
}

/** Unlike `TextDecoder` this keeps a byte order mark, and rejects invalid bytes on every engine. */
function decodeUtf8(digits: string): string | undefined {
  try {
    return decodeURIComponent(digits.replace(/../g, '%$&'));
  } catch {
    return undefined;
  }
}

const ABSENT: unknown[] = [undefined, null, '', '0x'];

function readTransaction(given: unknown, chain: string) {
  if (!isObject(given)) throw new UnreadableError('transaction');
  /** Decodes a field that can have several names. Null, "" and "0x" mean that it is absent. */
  const read = <Value>(decode: (value: unknown, field: string) => Value, ...names: string[]) => {
    const usedName = names.find((name) => !ABSENT.includes(given[name]));
    return usedName === undefined ? undefined : decode(given[usedName], usedName);
  };
  const chainId = read(readInteger, 'chainId');
  if (chainId !== undefined && String(chainId) !== parseChain(chain)) {
    throw new UnreadableError('chainId');
  }
  const transaction: SiteTransaction = {
    to: read(readAddress, 'to'),
    data: read(readBytes, 'data', 'input'),
    value: read(readInteger, 'value'),
    gasPrice: read(readInteger, 'gasPrice'),
    // Nothing can be done without gas, so 0 means that the wallet has to estimate the limit.
    gasLimit: read(readInteger, 'gasLimit', 'gas') || undefined,
    nonce: read(readInteger, 'nonce'),
  };
  if ((transaction.data?.length ?? 0) > MAX_DATA_LENGTH) throw new UnreadableError('data');
  // Such a transaction would create an empty contract, and its value would be lost.
  if (!transaction.to && !transaction.data) throw new UnreadableError('to');
  return { account: readAccount(given.from), transaction };
}
