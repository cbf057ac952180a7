import type Big from 'big.js';
import { ZERO_BIG } from '@/lib/numbers/values';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { nativeAssetSelector } from '@/store/selectors/nativeAsset';
import { useTranslation } from '@/translations/translate';
import { type AmountProblem, findAmountProblem } from './amountRules';
import { useStickyWarning } from './useStickyWarning';

/**
 * Returns why this amount of the active asset cannot be sent, or undefined if it can. A toast tells
 * the user if the network's coin does not cover a token's fee.
 */
export function useBalanceValidation(amount: Big, fee = ZERO_BIG): AmountProblem | undefined {
  const translate = useTranslation();
  const asset = useSelector(activeAssetTokenSelector);
  const native = useSelector(nativeAssetSelector);
  const problem = findAmountProblem(amount, fee, asset, native);

  const symbols = { nativeAssetSymbol: native?.symbol ?? '', activeAssetSymbol: asset.symbol };
  const lacksCoin = problem === 'noCoinForFee';
  useStickyWarning(lacksCoin ? translate('warnings.insufficientNativeTokens', symbols) : undefined);
  return problem;
}
