import { useEffect } from 'react';
import { disableSecureView, enableSecureView } from '@/platform/media/screenShield';

/**
 * Makes screenshots show a blank screen while the component is mounted. `imagePath` has no effect: no
 * phone shows an image instead.
 */
export function useSecureView(imagePath = ''): void {
  useEffect(() => {
    enableSecureView(imagePath);
    return disableSecureView;
  }, [imagePath]);
}
