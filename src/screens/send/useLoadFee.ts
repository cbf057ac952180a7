import type { BN } from '@libs/tavro-client/bn';
import type Big from 'big.js';
import { useRef, useState } from 'react';
import { useDebounce } from '@/hooks/useDebounce';
import { useEvent } from '@/hooks/useEvent';
import { useIsMounted } from '@/hooks/useIsMounted';
import { getFailureText } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import { generateStoreTokenID } from '@/services/networks/constants/storeTokenId';
import { useDispatch, useSelector } from '@/store/hooks';
import { getSendFee } from '@/store/transactions/fees';
import { translate } from '@/translations/translate';
import type { SelectAmountRouteParams, SendFeeData } from '@/types/sendRoutes';

/** The pause in typing, in milliseconds, after which the fee is requested. */
const LOAD_FEE_DEBOUNCE = 300;

interface FeeRequest {
  sendingValue: BN;
  onFeeLoaded?(totalFee: Big): void;
}

interface FeeState {
  /** The asset for which the fee was requested. */
  asset?: string;
  feeData?: SendFeeData;
  isFeeLoading: boolean;
}

/**
 * Loads the fee for sending the active asset. Only the response to the newest request counts, and
 * only while its asset is active.
 */
export function useLoadFee({ chain, recipient }: SelectAmountRouteParams) {
  const dispatch = useDispatch();
  const asset = useSelector(({ activeAsset: { symbol = '', contract, chain } }) =>
    generateStoreTokenID(symbol, contract, chain),
  );
  const [state, setState] = useState<FeeState>({ isFeeLoading: false });
  const latest = useRef<FeeRequest>(undefined);
  const isMounted = useIsMounted();
  const isActive = useEvent((requestedAsset: string) => requestedAsset === asset);

  const loadAfterPause = useDebounce(async ([request, requestedAsset]: [FeeRequest, string]) => {
    const isWanted = () => latest.current === request && isActive(requestedAsset) && isMounted();
    const { sendingValue, onFeeLoaded } = request;
    try {
      const feeData = await dispatch(getSendFee({ chain, recipient: recipient.acc, sendingValue }));
      if (!isWanted()) return;
      onFeeLoaded?.(feeData.totalFee);
      setState({ asset, feeData, isFeeLoading: false });
    } catch (error) {
      if (!isWanted()) return;
      setState({ asset, isFeeLoading: false });
      toast.error(`${translate('errors.fetchingFeeError')}: ${getFailureText(error)}`);
    } finally {
      // If the response was ignored because another asset is active, the fee must not count as
      // loading when the user comes back to this one.
      if (latest.current === request && !isActive(requestedAsset))
        setState({ isFeeLoading: false });
    }
  }, LOAD_FEE_DEBOUNCE);

  // The fee counts as loading even before the request starts. Otherwise the user could confirm the
  // new amount with the fee of the old one.
  const loadFee = useEvent((request: FeeRequest) => {
    latest.current = request;
    setState((previous) => ({
      asset,
      feeData: previous.asset === asset ? previous.feeData : undefined,
      isFeeLoading: true,
    }));
    loadAfterPause([request, asset]);
  });

  const { feeData, isFeeLoading }: FeeState =
    state.asset === asset ? state : { isFeeLoading: false };
  return { loadFee, feeData, isFeeLoading };
}
