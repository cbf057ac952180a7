import { useEffect } from 'react';
import { disableSecureView, enableSecureView } from '@/platform/media/screenShield';

/** Makes screenshots show a blank screen while the component is mounted. */
export function useSecureView(imagePath = ''): void {
  useEffect(() => {
    enableSecureView(imagePath);
    return disableSecureView;
  }, [imagePath]);
}
