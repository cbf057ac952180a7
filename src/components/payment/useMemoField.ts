import { useState } from 'react';
import { cleanInput } from '@/lib/visibleText';
import type { MemoDraft } from '@/types/sendRoutes';
import { isMemoTooLong } from './MemoInput';

/** Holds the text of a memo's field, and keeps it in `draft`. The payment must sign `cleaned`. */
export function useMemoField(draft?: MemoDraft) {
  const [typed, setTyped] = useState(draft?.memo ?? '');
  const change = (text: string) => {
    if (draft) draft.memo = text;
    setTyped(text);
  };
  const cleaned = cleanInput(typed);
  return { typed, change, cleaned, isTooLong: isMemoTooLong(cleaned) };
}
