import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useEvent } from './useEvent';

/**
 * Runs a refresh that the user has started. Its indicator disappears when the user leaves the screen, but
 * the refresh runs on.
 */
export function useRefreshByUserWithAbort(refetch: () => Promise<unknown>) {
  const [isRefetchingByUser, setRefetching] = useState(false);
  const refetchByUser = useEvent(async () => {
    setRefetching(true);
    try {
      await refetch();
    } finally {
      setRefetching(false);
    }
  });
  useFocusEffect(useCallback(() => () => setRefetching(false), []));
  return { isRefetchingByUser, refetchByUser };
}
