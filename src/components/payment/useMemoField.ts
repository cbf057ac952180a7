import { useState } from 'react';
import { useLatestValue } from '@/hooks/useLatestValue';
import { cleanInput } from '@/lib/visibleText';
import { isMemoTooLong } from './MemoInput';

/** Holds the text of a memo's field. The payment must sign what `read` returns, since `typed` can lack the last letters. */
export function useMemoField() {
  const [typed, setTyped] = useState('');
  const [latest, change] = useLatestValue(typed, setTyped);
  const read = () => cleanInput(latest.current);
  return { typed, change, read, isTooLong: isMemoTooLong(cleanInput(typed)) };
}
