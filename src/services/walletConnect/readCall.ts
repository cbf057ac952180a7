import { isRecord } from '@libs/chain-api/rpcError';
import type { EvmTypedData } from '@libs/evm/types';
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

/** `account` is the one that the site expects to sign. */
export type SigningCall = { account?: string } & (
  | { is: 'message'; message: string | Uint8Array; text: string }
  | { is: 'transaction'; transaction: SiteTransaction; isBroadcast: boolean }
  | { is: 'typedData'; data: Required<EvmTypedData> }
);

export type SiteCall =
  SigningCall | { is: 'switch'; chainId: string } | { is: 'unreadable'; field: string };

/** What a request asks for. The sheet shows this and the wallet signs this: neither reads the request. */
export function readCall({ chainId, request }: WcRequestEvent['params']): SiteCall {
  const params: unknown[] = Array.isArray(request.params) ? request.params : [];
  try {
    switch (request.method) {
      case EEthMethod.PersonalSign: {
        const [account, message] = accountFirst(params[1], params[0]);
        return { is: 'message', account, ...getSignParamsMessage(message) };
      }
      case EEthMethod.EthSignTypedData:
      case EEthMethod.EthSignTypedDataV4: {
        const [account, data] = accountFirst(params[0], params[1]);
        return { is: 'typedData', account, data: getSignTypedDataParamsData(data) };
      }
      case EEthMethod.EthSendTransaction:
      case EEthMethod.EthSignTransaction: {
        const isBroadcast = request.method === EEthMethod.EthSendTransaction;
        return { is: 'transaction', isBroadcast, ...readTransaction(params[0], chainId) };
      }
      case EEthMethod.SwitchChain: {
        const id = hexChainIdToNumber(isRecord(params[0]) && params[0].chainId);
        if (!Number.isSafeInteger(id)) throw new UnreadableError('chainId');
        return { is: 'switch', chainId: String(id) };
      }
      default:
        throw new UnreadableError('method');
    }
  } catch (error) {
    return { is: 'unreadable', field: error instanceof UnreadableError ? error.message : 'params' };
  }
}

/** Characters. Nobody reads a longer text, and no node takes more data. */
const MAX_MESSAGE = 100_000;
const MAX_DATA = 300_000;

const isAccount = (value: unknown): value is string =>
  typeof value === 'string' && ethAddressRegex.test(value);

function readAccount(value: unknown): string | undefined {
  if (value === undefined || value === null) return undefined;
  if (isAccount(value)) return value;
  throw new UnreadableError('account');
}

/** Some sites send the two parameters the other way round. */
const accountFirst = (account: unknown, content: unknown): [string | undefined, unknown] =>
  isAccount(content) && !isAccount(account) && account !== undefined
    ? [content, account]
    : [readAccount(account), content];

/** Hexadecimal stands for bytes, which are shown as the text that they spell, if they spell one. */
function getSignParamsMessage(given: unknown) {
  if (typeof given !== 'string' || given.length > MAX_MESSAGE) throw new UnreadableError('message');
  if (!isHexBytes(given)) return { message: given, text: given };
  const digits = given.slice(2);
  return { message: hexToBytes(digits), text: decodeUtf8(digits) ?? given };
}

/** Unlike a `TextDecoder`, this drops no byte order mark, and is strict on every engine. */
function decodeUtf8(digits: string): string | undefined {
  try {
    return decodeURIComponent(digits.replace(/../g, '%$&'));
  } catch {
    return undefined;
  }
}

const ABSENT: unknown[] = [undefined, null, '', '0x'];

function readTransaction(given: unknown, chain: string) {
  if (!isRecord(given)) throw new UnreadableError('transaction');
  /** The first of the names that the site has used. Null, "" and "0x" stand for an absent value. */
  const read = <Value>(as: (value: unknown, field: string) => Value, ...names: string[]) => {
    const name = names.find((one) => !ABSENT.includes(given[one]));
    return name === undefined ? undefined : as(given[name], name);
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
    gasLimit: read(readInteger, 'gasLimit', 'gas'),
    nonce: read(readInteger, 'nonce'),
  };
  if ((transaction.data?.length ?? 0) > MAX_DATA) throw new UnreadableError('data');
  // It would create an empty contract, from which nothing ever comes back.
  if (!transaction.to && !transaction.data) throw new UnreadableError('to');
  return { account: readAccount(given.from), transaction };
}
