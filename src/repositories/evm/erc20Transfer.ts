import { type EvmCall, EvmRefusalError } from '@libs/evm/evmNode';
import { type EvmWallet, loadEthers } from '@libs/evm/evmWallet';
import { ZERO_ETHER } from '@/lib/numbers/values';
import { translate } from '@/translations/translate';

const ERC20_TOKEN_ABI = ['function transfer(address to, uint256 amount) returns (bool)'];

/** `decimals()` */
const DECIMALS_CALL = '0x313ce567';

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

/**
 * The decimals come from the explorer, and turn the amount on the screen into the one that is signed:
 * with one too many, ten times as much would leave. A token need not tell its own.
 */
export async function checkDecimals({ node, address }: EvmWallet, to: string, decimals: number) {
  const own = await node.call({ from: address, to, data: DECIMALS_CALL }).catch((error) => {
    if (!(error instanceof EvmRefusalError)) throw error;
  });
  if (own && /^0x[0-9a-f]{64}$/i.test(own) && BigInt(own) < decimals) {
    throw new Error(`The token has ${BigInt(own)} decimals, not ${decimals}. Nothing was sent.`);
  }
}

export function explainRevert(error: unknown): never {
  if (!(error instanceof EvmRefusalError)) throw error;
  const isShort = EXCEEDS_BALANCE.test(`${error.message} ${error.data}`);
  throw new Error(translate(isShort ? 'errors.insufficientFunds' : 'evm.tokenRefuses'), {
    cause: error,
  });
}
