import { type EvmCall, EvmRefusalError } from '@libs/evm/evmNode';
import { type EvmWallet, loadEthers } from '@libs/evm/evmWallet';
import { ZERO_ETHER } from '@/lib/numbers/values';
import { translate } from '@/translations/translate';

const ERC20_TOKEN_ABI = ['function transfer(address to, uint256 amount) returns (bool)'];

/** Older tokens say it in words, newer ones with the error `ERC20InsufficientBalance`. */
const EXCEEDS_BALANCE = /exceeds balance|0xe450d38c/;

export async function encodeTransfer(recipient: string, amount: bigint): Promise<string> {
  const { Interface } = await loadEthers();
  return new Interface(ERC20_TOKEN_ABI).encodeFunctionData('transfer', [recipient, amount]);
}

export const transferCall = ({ address }: EvmWallet, contract: string, data: string) =>
  ({ from: address, to: contract, value: ZERO_ETHER, data }) satisfies EvmCall;

/**
 * Tries the transfer out. A node accepts, and charges for, one that will revert, that returns false
 * or that goes to an address without code: none of them moves a token.
 */
export async function checkTransfer({ node }: EvmWallet, call: EvmCall & { to: string }) {
  const [result, isContract] = await Promise.all([
    node.call(call).catch(explainRevert),
    node.isContract(call.to),
  ]);
  // Some well-known tokens return nothing at all.
  if (!isContract || /^0x0+$/.test(result)) throw new Error(translate('evm.tokenRefuses'));
}

export function explainRevert(error: unknown): never {
  if (!(error instanceof EvmRefusalError)) throw error;
  const isShort = EXCEEDS_BALANCE.test(`${error.message} ${error.data}`);
  throw new Error(translate(isShort ? 'errors.insufficientFunds' : 'evm.tokenRefuses'), {
    cause: error,
  });
}
