import { RpcError } from '@libs/chain-api/rpcError';
import { useState } from 'react';
import { useCrossChainSegments } from '@/hooks/bridge/useCrossChainSegments';
import { useIsMounted } from '@/hooks/useIsMounted';
import { getFailureText } from '@/lib/errors';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { useDispatch, useSelector } from '@/store/hooks';
import { activeCoinSelector } from '@/store/selectors/activeAsset';
import {
  type DepositAddress,
  getSelectedDepositAddress,
} from '@/store/transactions/depositAddress';
import { translate } from '@/translations/translate';

/** Either an address, or the reason why there is none. */
type Deposit = Partial<DepositAddress> & { failure?: string };

function reasonOf(error: unknown): string {
  if (error instanceof UserCancelledError) return translate('signingRequest.depositAddress');
  // The text of a service is not shown. It could ask for the recovery phrase, or name the address of a thief.
  return getFailureText(error instanceof RpcError ? new RpcError() : error);
}

/**
 * Returns the chains on which the active asset can be received, and the address on the chosen one. If it
 * cannot be shown, `failure` says why, and `retry` requests it again.
 */
export function useDepositAddresses() {
  const dispatch = useDispatch();
  const isMounted = useIsMounted();
  const token = useSelector(activeCoinSelector);
  const { segments, activeSegmentKey, ...bridge } = useCrossChainSegments();
  // The addresses are stored by coin and chain, so that a late response is never shown for another
  // coin or chain.
  const [deposits, setDeposits] = useState<
    Record<string, Deposit | 'loading' | 'signing' | undefined>
  >({});
  const keyOf = (chain: string) => `${token?.coin}:${chain}`;

  async function onSegmentChange(chainName: string) {
    bridge.setActiveSegmentKey(chainName);
    const wallet = segments.get(chainName)?.wallet;
    const key = keyOf(chainName);
    const earlier = deposits[key];
    if (!token || !wallet || typeof earlier === 'string' || earlier?.address) return;
    if (!(await bridge.checkTier2KYCVerified())) return;

    const setDeposit = (deposit?: Deposit | 'loading' | 'signing') =>
      setDeposits((others) => ({ ...others, [key]: deposit }));
    const checkIsWanted = () => {
      // Without this error, the PIN screen would cover whatever the user is doing by now.
      if (!isMounted()) throw new UserCancelledError();
      setDeposit('signing');
    };
    setDeposit('loading');
    try {
      setDeposit(await dispatch(getSelectedDepositAddress({ token, wallet, checkIsWanted })));
    } catch (error) {
      const failure = translate('errors.generateAddressError', { chainName });
      setDeposit({ failure: `${failure}: ${reasonOf(error)}` });
    }
  }

  const deposit = deposits[keyOf(activeSegmentKey)];
  const shown: Deposit =
    typeof deposit === 'object' ? deposit : { address: segments.get(activeSegmentKey)?.address };
  const isSigning = deposit === 'signing';
  const isLoading = deposit === 'loading' || isSigning || bridge.isCheckTier2KYCLoading;
  const retry = () => onSegmentChange(activeSegmentKey);
  return { segments, activeSegmentKey, onSegmentChange, isLoading, isSigning, retry, ...shown };
}
