import { useEffect, useState } from 'react';
import { W_WIDTH } from '@/platform/layout/constants';
import { getTextWidth } from '@/platform/layout/textWidth';
import { FontSize, MetricsSizes } from '@/theme/theme';

const LINE_WIDTH = W_WIDTH - 2 * MetricsSizes.large;
/** Texts are measured in the regular font but rendered in bold, which is this much wider. */
const BOLD_WIDTH_FACTOR = 1.08;

/**
 * Returns the largest font size at which the text fits on one bold line of the page. The size shrinks for
 * a longer text but never grows again, so that it does not jump whenever a total changes.
 */
export function useFittingSize(text: string | undefined, largest: number): number {
  const [size, setSize] = useState(largest);
  useEffect(() => {
    getTextWidth(text ?? '', largest).then(({ width }) => {
      const fitting = Math.floor((largest * LINE_WIDTH) / (width * BOLD_WIDTH_FACTOR));
      setSize((before) => Math.max(FontSize.medium, Math.min(before, fitting)));
    });
  }, [text, largest]);
  return size;
}
