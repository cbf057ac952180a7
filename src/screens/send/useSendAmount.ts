import { bigToBN } from '@libs/tavro-client/kit/amounts';
import { useFocusEffect } from '@react-navigation/native';
import Big from 'big.js';
import { useCallback, useEffect, useRef, useState } from 'react';
import { ESendingAmountInputTypes } from '@/components/amount/amountTexts';
import { useTransactionType } from '@/hooks/sendFlow';
import { useEvent } from '@/hooks/useEvent';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { removeLeadingZeros } from '@/lib/numbers/typedAmount';
import { ZERO_BIG } from '@/lib/numbers/values';
import { appService } from '@/services/appService';
import { LIMIT_AMOUNT } from '@/services/networks/constants/amounts';
import { useDispatch, useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { getBalance } from '@/store/selectors/assetValue';
import { isErc20 } from '@/store/selectors/nativeAsset';
import { loadMarketsAndAssets } from '@/store/tokens/operations';
import type { AccountAsset } from '@/types/assets';
import type { SelectAmountRouteParams } from '@/types/sendRoutes';
import { maxAmount, toTokenAmount } from './amountRules';
import { useBalanceValidation } from './useBalanceValidation';
import { useCheckPendingTx } from './useCheckPendingTx';
import { useLoadFee } from './useLoadFee';

const { TOKEN, FIAT } = ESendingAmountInputTypes;

/**
 * Returns the number of decimals that can be sent. Transfers between the Tavro chains have 9,
 * although the C-Chain has 18.
 */
function precisionOf(asset: AccountAsset, isTavroCrossChain: boolean): number {
  const { wallet, constants } = appService;
  const isNotLoadedYet = wallet.isEVMWallet && !isErc20(asset) && asset.decimals === 0;
  return isTavroCrossChain || isNotLoadedYet ? constants.TOKEN_PRECISION : asset.decimals;
}

/** Holds the typed amount with its current fee, and checks it against the balances. */
export function useSendAmount(params: SelectAmountRouteParams) {
  const dispatch = useDispatch();
  const asset = useSelector(activeAssetTokenSelector);
  const { isNorvixChain: isFree, isTavroCrossChain } = useTransactionType(
    params.chain,
    params.recipient,
  );
  const { loadFee, feeData, isFeeLoading } = useLoadFee(params);
  const { isPendingTX, checkPendingTx } = useCheckPendingTx();

  const [typed, setTyped] = useState('0');
  const [inputType, setInputType] = useState<ESendingAmountInputTypes>(TOKEN);
  const [hasRefusedDecimal, setRefusedDecimal] = useState(false);
  /**
   * Whether the amount changes with each new fee. This is so after a press of MAX, because the
   * amount must leave enough of the balance for the fee.
   */
  const followsFee = useRef(false);

  const precision = precisionOf(asset, isTavroCrossChain);
  const price = inputType === FIAT ? asset.price : undefined;
  const amount = toTokenAmount(typed, precision, price);
  const sendingValue = bigToBN(amount, precision);
  const problem = useBalanceValidation(amount, feeData?.totalFee);

  const setToMax = useEvent((fee: Big) => {
    const max = maxAmount(asset, fee, precision);
    setTyped(max.times(price ?? 1).toFixed());
  });

  const reloadFee = useEvent(() => {
    if (isFree) return;
    if (followsFee.current) {
      const onFeeLoaded = (fee: Big) => followsFee.current && setToMax(fee);
      loadFee({ sendingValue: bigToBN(getBalance(asset), precision), onFeeLoaded });
    } else if (problem !== 'zero' && problem !== 'overBalance' && !isPendingTX) {
      loadFee({ sendingValue });
    }
  });

  const sendingValueText = sendingValue.toString();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the fee depends on them
  useEffect(() => {
    // After a press of MAX each new fee changes the amount, which must not load the fee again.
    if (!followsFee.current) reloadFee();
  }, [sendingValueText, asset.symbol, asset.contract, asset.amount, isPendingTX, reloadFee]);

  const refresh = useCallback(() => {
    const isUpdate = true;
    dispatch(loadMarketsAndAssets(isUpdate));
    reloadFee();
  }, [dispatch, reloadFee]);
  // This also runs when the user comes back from the confirmation, where the bridge's fee quote may
  // have expired.
  useFocusEffect(refresh);
  const isActive = true;
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, [refresh, checkPendingTx], isActive);

  const startNewInput = useEvent(() => {
    followsFee.current = false;
    setRefusedDecimal(false);
  });

  const enterAmount = useEvent((text: string) => {
    const decimals = text.split('.')[1];
    if (decimals !== undefined && (precision === 0 || decimals.length > precision)) {
      return setRefusedDecimal(true);
    }
    if (new Big(text).gt(LIMIT_AMOUNT)) return;
    startNewInput();
    setTyped(removeLeadingZeros(text));
  });

  const switchInputType = () => {
    startNewInput();
    setInputType(inputType === TOKEN ? FIAT : TOKEN);
  };

  const chooseMax = () => {
    setRefusedDecimal(false);
    if (isFree) return setToMax(ZERO_BIG);
    followsFee.current = true;
    reloadFee();
  };

  const hasFee = isFree || (feeData !== undefined && !isFeeLoading);
  return {
    typed,
    inputType,
    precision,
    sendingValue,
    problem,
    hasRefusedDecimal,
    feeData,
    isFeeLoading,
    isPendingTX,
    isFree,
    canProceed: !problem && !isPendingTX && hasFee,
    enterAmount,
    switchInputType,
    chooseMax,
    onTokenSelect: startNewInput,
  };
}

export type SendAmount = ReturnType<typeof useSendAmount>;
