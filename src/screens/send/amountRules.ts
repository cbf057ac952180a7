import { bigToBN, bnToBig } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { ZERO_BIG } from '@/lib/numbers/values';
import { getBalance } from '@/store/selectors/assetValue';
import { isErc20 } from '@/store/selectors/nativeAsset';
import type { AccountAsset } from '@/types/assets';

/**
 * Converts a typed amount to tokens. With a price, the amount was typed in the user's currency. The
 * result is never rounded up.
 */
export function toTokenAmount(typed: string, precision: number, price?: number): Big {
  if (price === 0) return ZERO_BIG;
  // The division keeps 20 decimals, which may be more than the token has.
  const tokens = price === undefined ? new Big(typed) : new Big(typed).div(price);
  return bnToBig(bigToBN(tokens, precision), precision);
}

/**
 * Returns the largest amount that can be sent. The fee of an ERC-20 token is paid in another coin.
 */
export function maxAmount(asset: AccountAsset, fee: Big, precision: number): Big {
  const max = isErc20(asset) ? getBalance(asset) : getBalance(asset).minus(fee);
  return max.gt(0) ? max.round(precision, Big.roundDown) : ZERO_BIG;
}

export type AmountProblem = 'zero' | 'overBalance' | 'overBalanceWithFee' | 'noCoinForFee';

/**
 * Returns why the amount cannot be sent, or undefined if it can. `native` is the coin that pays the
 * fees of ERC-20 tokens.
 */
export function findAmountProblem(
  amount: Big,
  fee: Big,
  asset: AccountAsset,
  native?: AccountAsset,
): AmountProblem | undefined {
  const balance = getBalance(asset);
  if (amount.lte(0)) return 'zero';
  if (amount.gt(balance)) return 'overBalance';
  if (isErc20(asset)) return native && getBalance(native).gte(fee) ? undefined : 'noCoinForFee';
  return amount.plus(fee).gt(balance) ? 'overBalanceWithFee' : undefined;
}
