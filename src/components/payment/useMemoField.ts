import { utf8ToBytes } from '@noble/hashes/utils.js';
import { useState } from 'react';
import { cleanInput } from '@/lib/visibleText';
import { useTranslation } from '@/translations/translate';
import type { MemoDraft } from '@/types/sendRoutes';

/** The limit of both the Norvix contracts and the X-Chain. */
const MAX_MEMO_BYTES = 256;

const countBytes = (text: string): number => utf8ToBytes(text).length;

/**
 * Holds the text of a memo's field, and keeps it in `draft`. The payment must sign `cleaned`, and only without an `error`.
 *
 * @param otherText what the payment's memo contains beside the text of the field
 */
export function useMemoField(draft?: MemoDraft, otherText = '') {
  const translate = useTranslation();
  const [typed, setTyped] = useState(draft?.memo ?? '');
  const change = (text: string) => {
    if (draft) draft.memo = text;
    setTyped(text);
  };
  const cleaned = cleanInput(typed);
  const bytes = MAX_MEMO_BYTES - countBytes(otherText);
  const error = countBytes(cleaned) > bytes ? translate('send.memoTooLong', { bytes }) : undefined;
  return { typed, change, cleaned, error };
}
