import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { isRequestError } from '@/lib/loadStatus';
import { useDispatch } from '@/store/hooks';
import { getStakeQuantity } from '@/store/staking/operations';
import { ERequestStatusType } from '@/types/enums';

/**
 * Loads the stake whenever the screen comes to the front, and again while that fails. The stored
 * stake may be old, and a difference to an old stake would stake or unstake the wrong amount.
 */
export function useStakeStatus(): ERequestStatusType {
  const dispatch = useDispatch();
  const [status, setStatus] = useState<ERequestStatusType>(ERequestStatusType.pending);
  const read = useEvent(async () => {
    const isRead = await dispatch(getStakeQuantity(true));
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
