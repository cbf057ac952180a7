import { copyToClipboard } from '@/platform/device/clipboard';
import { haptics } from '@/platform/device/haptics';

/** Puts a text on the clipboard, which a phone confirms by touch. Says whether it is there. */
export async function copyString(text: string): Promise<boolean> {
  // The failure's own text is not logged: it may repeat what was to be copied.
  const isCopied = await copyToClipboard(text).catch(() => false);
  if (isCopied) haptics.success();
  else debug.error('The clipboard did not take a text');
  return isCopied;
}
