import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { isRequestError } from '@/lib/loadStatus';
import { useDispatch } from '@/store/hooks';
import { reloadStake } from '@/store/staking/operations';
import { ERequestStatusType } from '@/types/enums';

/**
 * Loads the stake and the pending refund whenever the screen comes to the front, and tries again
 * while that fails. The amount to stake or unstake is the difference between the entered total and
 * the current stake, so it would be wrong if the loaded stake were outdated.
 */
export function useStakeStatus(): ERequestStatusType {
  const dispatch = useDispatch();
  const [status, setStatus] = useState<ERequestStatusType>(ERequestStatusType.pending);
  const read = useEvent(async () => {
    const isRead = await dispatch(reloadStake());
    setStatus(isRead ? ERequestStatusType.success : ERequestStatusType.error);
  });
  useFocusEffect(
    useCallback(() => {
      setStatus(ERequestStatusType.pending);
      read();
    }, [read]),
  );
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, read, isRequestError(status));
  return status;
}
