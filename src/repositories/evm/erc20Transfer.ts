import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { ZERO_ETHER } from '@/lib/numbers/values';
import { translate } from '@/translations/translate';

/** The selector of `transfer(address,uint256)` */
const TRANSFER_CALL = '0xa9059cbb';

function wordOf(hex: string): string {
  // The token would read a longer value as another number.
  if (hex.length > 64) throw new RangeError('The number does not fit into a transfer');
  return hex.toLowerCase().padStart(64, '0');
}

export const encodeTransfer = (recipient: string, amount: bigint): string =>
  TRANSFER_CALL + wordOf(recipient.slice(2)) + wordOf(amount.toString(16));

export const transferCall = ({ address }: EvmWallet, contract: string, data: string) =>
  ({ from: address, to: contract, value: ZERO_ETHER, data }) satisfies EvmTransactionRequest;

/**
 * Checks the result of a simulated transfer. A node accepts, and charges for, a transfer that returns false
 * or goes to an address without code, though neither moves a token.
 */
export async function checkTransfer({ node }: EvmWallet, contract: string, result: string) {
  // Some well-known tokens return no value.
  const isRefused = result === '0x' ? !(await node.isContract(contract)) : /^0x0+$/.test(result);
  if (isRefused) throw new Error(translate('evm.tokenRefuses'));
}
