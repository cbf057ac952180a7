import { useState } from 'react';
import { useLatestValue } from '@/hooks/useLatestValue';
import { cleanInput } from '@/lib/visibleText';
import type { MemoDraft } from '@/types/sendRoutes';
import { isMemoTooLong } from './MemoInput';

/**
 * Holds the text of a memo's field, and keeps it in `draft`. The payment must sign what `read` returns, since `typed`
 * can lack the last letters.
 */
export function useMemoField(draft?: MemoDraft) {
  const [typed, setTyped] = useState(draft?.memo ?? '');
  const [latest, change] = useLatestValue(typed, (memo) => {
    if (draft) draft.memo = memo;
    setTyped(memo);
  });
  const read = () => cleanInput(latest.current);
  return { typed, change, read, isTooLong: isMemoTooLong(cleanInput(typed)) };
}
