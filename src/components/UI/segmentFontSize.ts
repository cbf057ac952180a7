import { W_WIDTH } from '@/platform/layout/constants';
import { getTextWidth } from '@/platform/layout/textWidth';
import { FontSize } from '@/theme/theme';

export const MIN_SEGMENT_FONT_SIZE = 9;
/** The part of the screen's width that the labels cannot use. */
const UNUSABLE_WIDTH = 55;

/** Returns the largest font size at which a segmented control's longest label fits into its segment. */
export async function segmentFontSize(
  texts: readonly string[],
  measure = getTextWidth,
): Promise<number> {
  const segmentWidth = Math.floor((W_WIDTH - UNUSABLE_WIDTH) / texts.length);
  const longest = texts.reduce((long, text) => (text.length >= long.length ? text : long), '');
  let size: number = FontSize.small;
  while (size > MIN_SEGMENT_FONT_SIZE && (await measure(longest, size)).width >= segmentWidth)
    size -= 1;
  return size;
}
