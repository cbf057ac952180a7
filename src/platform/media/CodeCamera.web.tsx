import { useEffect } from 'react';
import { simulated } from '../simulated';
import type { CodeCameraProps } from './CodeCamera';

/** The simulated phone sees what `previewPhone.showCode` holds up to it, and nothing else. */
export function CodeCamera({ onCode }: CodeCameraProps) {
  useEffect(() => simulated?.camera.onCode(onCode), [onCode]);
  return null;
}
