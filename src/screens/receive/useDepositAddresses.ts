import { useState } from 'react';
import { useCrossChainSegments } from '@/hooks/bridge/useCrossChainSegments';
import { useIsMounted } from '@/hooks/useIsMounted';
import { getFailureText } from '@/lib/errors';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { toast } from '@/services/feedback/toast';
import { useDispatch, useSelector } from '@/store/hooks';
import { activeCoinSelector } from '@/store/selectors/activeAsset';
import {
  type DepositAddress,
  getSelectedDepositAddress,
} from '@/store/transactions/depositAddress';
import { translate } from '@/translations/translate';

/**
 * Returns the chains on which the active asset can be received, and the address on the chosen one.
 */
export function useDepositAddresses() {
  const dispatch = useDispatch();
  const isMounted = useIsMounted();
  const token = useSelector(activeCoinSelector);
  const { segments, activeSegmentKey, ...bridge } = useCrossChainSegments();
  // The addresses are stored by coin and chain, so that a late response is never shown for another
  // coin or chain.
  const [deposits, setDeposits] = useState<Record<string, DepositAddress | 'loading' | undefined>>(
    {},
  );
  const keyOf = (chain: string) => `${token?.coin}:${chain}`;

  /**
   * Throws if the user has left the screen. Otherwise the PIN screen, which opens before a
   * signature, would cover whatever they are doing by then.
   */
  function checkIsWanted() {
    if (!isMounted()) throw new UserCancelledError();
  }

  async function onSegmentChange(chainName: string) {
    bridge.setActiveSegmentKey(chainName);
    const wallet = segments.get(chainName)?.wallet;
    const key = keyOf(chainName);
    if (!token || !wallet || deposits[key]) return;
    if (!(await bridge.checkTier2KYCVerified())) return;

    const setDeposit = (deposit?: DepositAddress | 'loading') =>
      setDeposits((others) => ({ ...others, [key]: deposit }));
    setDeposit('loading');
    try {
      setDeposit(await dispatch(getSelectedDepositAddress({ token, wallet, checkIsWanted })));
    } catch (error) {
      if (!isMounted()) return;
      setDeposit(undefined);
      const failure = translate('errors.generateAddressError', { chainName });
      toast.error(`${failure}: ${getFailureText(error)}`);
    }
  }

  const deposit = deposits[keyOf(activeSegmentKey)];
  const shown: Partial<DepositAddress> =
    typeof deposit === 'object' ? deposit : { address: segments.get(activeSegmentKey)?.address };
  const isLoading = deposit === 'loading' || bridge.isCheckTier2KYCLoading;
  return { segments, activeSegmentKey, onSegmentChange, isLoading, ...shown };
}
