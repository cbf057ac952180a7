import { type EvmWallet, loadEthers } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { ZERO_ETHER } from '@/lib/numbers/values';
import { translate } from '@/translations/translate';

const ERC20_TOKEN_ABI = ['function transfer(address to, uint256 amount) returns (bool)'];

export async function encodeTransfer(recipient: string, amount: bigint): Promise<string> {
  const { Interface } = await loadEthers();
  return new Interface(ERC20_TOKEN_ABI).encodeFunctionData('transfer', [recipient, amount]);
}

export const transferCall = ({ address }: EvmWallet, contract: string, data: string) =>
  ({ from: address, to: contract, value: ZERO_ETHER, data }) satisfies EvmTransactionRequest;

/**
 * For the result of a transfer that was tried out. A node accepts, and charges for, one that returns false
 * or goes to an address without code, though neither moves a token.
 */
export async function checkTransfer({ node }: EvmWallet, contract: string, result: string) {
  // Some well-known tokens return nothing at all.
  const isRefused = result === '0x' ? !(await node.isContract(contract)) : /^0x0+$/.test(result);
  if (isRefused) throw new Error(translate('evm.tokenRefuses'));
}
