import { useEffect } from 'react';
import { disableSecureView, enableSecureView } from '@/platform/media/screenShield';

/**
 * Makes screenshots show a blank screen while the component is mounted. `imagePath` has no effect: no
 * phone shows an image instead. The app's screens use `usePreventScreenshot`, whose protection lasts until
 * the last component with it is unmounted.
 */
export function useSecureView(imagePath = ''): void {
  useEffect(() => {
    enableSecureView(imagePath);
    return disableSecureView;
  }, [imagePath]);
}
