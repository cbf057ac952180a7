/*
 * Checks which value a press or the Space key reports, and how the font size follows the width of
 * the longest label. The first two tests render the control, while the last calls
 * `segmentFontSize` directly with a fake measuring function, so its results do not depend on real
 * fonts.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { W_WIDTH } from '@/platform/layout/constants';
import { SegmentedControlComponent } from './SegmentedControlComponent';
import { segmentFontSize } from './segmentFontSize';

test('a press reports the value of the first segment with that label, unless the control is disabled', () => {
  const onValueChange = vi.fn();
  const values = ['own', 'other', 'new'];
  const control = { values, labels: ['Mine', 'A', 'A'], selectedIndex: 0, onValueChange };
  const { rerender } = render(<SegmentedControlComponent {...control} />);
  for (const segment of screen.getAllByRole('radio')) fireEvent.click(segment);
  // Three clicks give two calls: the first segment is already selected, and the third finds its
  // label "A" at index 1, the position of "other".
  expect(onValueChange.mock.calls).toEqual([['other'], ['other']]);

  rerender(<SegmentedControlComponent {...control} disabled />);
  for (const segment of screen.getAllByRole('radio')) fireEvent.click(segment);
  // The mock is not reset, so a count that stays at 2 proves that the disabled control reported
  // nothing.
  expect(onValueChange).toHaveBeenCalledTimes(2);
});

test('Space selects a segment', () => {
  const onValueChange = vi.fn();
  render(<SegmentedControlComponent values={['1D', '1W']} onValueChange={onValueChange} />);
  fireEvent.keyDown(screen.getByRole('radio', { name: '1W' }), { key: ' ' });
  expect(onValueChange).toHaveBeenCalledExactlyOnceWith('1W');
});

test('the font size shrinks until the longest label fits, but not below 9', async () => {
  const segmentWidth = Math.floor((W_WIDTH - 55) / 2);
  const texts = ['short', 'the longest'];
  /** Measures the longest label as `width` at font size 14. */
  const widthAtSize14 = (width: number) => async (text: string, size: number) => ({
    width: text === 'the longest' ? (width * size) / 14 : 0,
  });
  // A label must be narrower than its segment, not equal to it: one point less keeps 14, while the
  // exact width drops to 13. At three times the width, size 9 still measures about 1.9 segments,
  // so the lower limit applies.
  expect(await segmentFontSize(texts, widthAtSize14(segmentWidth - 1))).toBe(14);
  expect(await segmentFontSize(texts, widthAtSize14(segmentWidth))).toBe(13);
  expect(await segmentFontSize(texts, widthAtSize14(segmentWidth * 3))).toBe(9);
});
