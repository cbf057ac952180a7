import { toChecksumAddress } from '@libs/evm/address';
import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { ZERO_ETHER } from '@/lib/numbers/values';
import { translate } from '@/translations/translate';

/** The selector of `transfer(address,uint256)` */
const TRANSFER_SELECTOR = '0xa9059cbb';

/** Encodes a value as 32 bytes. */
function encodeWord(hex: string): string {
  // The contract would decode a longer value as another number.
  if (hex.length > 64) throw new RangeError('The number does not fit into a transfer');
  return hex.toLowerCase().padStart(64, '0');
}

export const encodeTransfer = (recipient: string, amount: bigint): string =>
  TRANSFER_SELECTOR + encodeWord(recipient.slice(2)) + encodeWord(amount.toString(16));

/** Returns undefined for the data of another call. */
export function decodeTransfer(data: string): { recipient: string; amount: bigint } | undefined {
  const parameters = new RegExp(`^${TRANSFER_SELECTOR}0{24}(.{40})(.{64})$`).exec(data);
  if (!parameters) return undefined;
  const [, recipient = '', amount] = parameters;
  return { recipient: toChecksumAddress(`0x${recipient}`), amount: BigInt(`0x${amount}`) };
}

export const transferCall = ({ address }: EvmWallet, contract: string, data: string) =>
  ({ from: address, to: contract, value: ZERO_ETHER, data }) satisfies EvmTransactionRequest;

/**
 * Throws if a simulated transfer has moved no token: its contract returned false, or the address has no
 * contract. The chain would execute such a transaction and charge its fee.
 */
export async function throwIfNotTransferred({ node }: EvmWallet, contract: string, result: string) {
  // Some well-known tokens return no value.
  const isRefused = result === '0x' ? !(await node.isContract(contract)) : /^0x0+$/.test(result);
  if (isRefused) throw new Error(translate('evm.tokenRefuses'));
}
