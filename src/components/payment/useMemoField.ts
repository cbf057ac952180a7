import { useRef, useState } from 'react';
import { cleanInput } from '@/lib/visibleText';
import { isMemoTooLong } from './MemoInput';

/**
 * Holds the text of a memo's field. The payment must sign what `read` returns: a slow phone hands over the last
 * characters together with the press of the button that follows them, before React can render `typed`.
 */
export function useMemoField() {
  const [typed, setTyped] = useState('');
  const latest = useRef(typed);
  const change = (text: string) => {
    latest.current = text;
    setTyped(text);
  };
  const read = () => cleanInput(latest.current);
  return { typed, change, read, isTooLong: isMemoTooLong(cleanInput(typed)) };
}
