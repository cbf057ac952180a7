import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { getErrorMessage } from '@/lib/errors';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { shownToasts } from '@/services/feedback/toast';
import { PRELOAD_DELAY_MS } from './startup';

/**
 * Loads the code of toasts and dialogs after the first screen, or as soon as one has to be shown:
 * it needs reanimated, which is large. If loading fails, the page still works, and the next toast
 * or dialog loads the code again.
 */
export function LazyNotifications({ hasAppStarted }: { hasAppStarted: boolean }) {
  const [Loaded, setLoaded] = useState<ComponentType>();
  const confirm = useSyncExternalStore(currentConfirm.subscribe, currentConfirm.get);
  const toasts = useSyncExternalStore(shownToasts.subscribe, shownToasts.get);
  useEffect(() => {
    const isNeeded = confirm || toasts.length > 0;
    if (Loaded || !(hasAppStarted || isNeeded)) return;
    const load = () =>
      import('@/components/UI/Notifications').then(
        ({ Notifications }) => setLoaded(() => Notifications),
        (error) => debug.error('Notifications were not loaded', getErrorMessage(error)),
      );
    const timer = setTimeout(load, isNeeded ? 0 : PRELOAD_DELAY_MS);
    return () => clearTimeout(timer);
  }, [Loaded, hasAppStarted, confirm, toasts]);
  return Loaded && <Loaded />;
}
