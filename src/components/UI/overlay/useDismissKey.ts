import { useContext, useEffect } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { CoveredContext } from '@/hooks/useReceivesKeyPresses';
import { onDismissKey } from '@/platform/input/dismissKey';

/**
 * Calls the handler for Android's back button and for Escape while `isActive`, unless a newer layer
 * lies above. If the handler returns false, the press reaches the layer beneath.
 */
export function useDismissKey(isActive: boolean, onDismiss: () => boolean): void {
  const isCovered = useContext(CoveredContext);
  const dismiss = useEvent(onDismiss);
  const isListening = isActive && !isCovered;
  useEffect(() => (isListening ? onDismissKey(dismiss) : undefined), [isListening, dismiss]);
}
