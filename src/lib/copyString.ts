import { copyToClipboard } from '@/platform/device/clipboard';
import { haptics } from '@/platform/device/haptics';

/** Copies a string to the clipboard, which a phone confirms by a vibration. Returns whether it succeeded. */
export async function copyString(text: string): Promise<boolean> {
  // The error is not logged, because its message may repeat the string.
  const isCopied = await copyToClipboard(text).catch(() => false);
  if (isCopied) haptics.success();
  else debug.error('A string could not be copied to the clipboard');
  return isCopied;
}
