import { useEffect } from 'react';
import { protectScreen } from '@/platform/media/screenCapture';

/** Keeps a screen that shows secrets out of screenshots and recordings while it is mounted. */
export const usePreventScreenshot = (): void => useEffect(protectScreen, []);
