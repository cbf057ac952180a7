import { useEffect } from 'react';
import { onEnterKey } from '@/platform/input/pageKeys';
import { useEvent } from './useEvent';
import { useReceivesKeyPresses } from './useReceivesKeyPresses';

/**
 * Runs the action when Enter is pressed in the browser, unless another screen, a dialog or a sheet is in
 * front. A focused button or link handles Enter itself.
 */
export function useEnterSubmit(onSubmit: () => void, isDisabled = false): void {
  const submit = useEvent(() => onSubmit());
  const isListening = useReceivesKeyPresses() && !isDisabled;
  useEffect(() => (isListening ? onEnterKey(submit) : undefined), [isListening, submit]);
}
