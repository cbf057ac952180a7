import { useEffect } from 'react';
import { simulatedPhone } from '../simulatedPhone';
import type { CodeCameraProps } from './CodeCamera';

/** The simulated phone's camera sees only the codes that `previewPhone.showCode` is given. */
export function CodeCamera({ onCode }: CodeCameraProps) {
  useEffect(() => simulatedPhone?.camera.onCode(onCode), [onCode]);
  return null;
}
