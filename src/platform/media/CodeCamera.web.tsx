import { useEffect } from 'react';
import { simulated } from '../simulated';
import type { CodeCameraProps } from './CodeCamera';

/** The simulated phone's camera sees only the codes that `previewPhone.showCode` is given. */
export function CodeCamera({ onCode }: CodeCameraProps) {
  useEffect(() => simulated?.camera.onCode(onCode), [onCode]);
  return null;
}
