import { useEffect } from 'react';
import { disableSecureView, enableSecureView } from '@/platform/media/screenShield';

/** Keeps the secure view on while the component is mounted. */
export function useSecureView(imagePath = ''): void {
  useEffect(() => {
    enableSecureView(imagePath);
    return disableSecureView;
  }, [imagePath]);
}
