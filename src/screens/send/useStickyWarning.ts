import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { styles, toast, toastOptions } from '@/services/feedback/toast';

const MAX_DURATION_MS = 1_000_000;

/** Shows a toast as long as there is a message and the screen is in front. */
export function useStickyWarning(message: string | undefined): void {
  useFocusEffect(
    useCallback(() => {
      if (!message) return;
      const style = [styles.common, styles.warning];
      const id = toast.show(message, { ...toastOptions, duration: MAX_DURATION_MS, style });
      return () => toast.hide(id);
    }, [message]),
  );
}
