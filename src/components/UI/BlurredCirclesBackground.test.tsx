import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { BlurredCirclesBackground } from './BlurredCirclesBackground';

/** Returns the distance of each circle's centre from the edges to which its style refers. */
function centres(props: { horizontalFlipped?: boolean; height: number; offset?: number }) {
  const { container } = render(<BlurredCirclesBackground {...props} />);
  return [...container.querySelectorAll<HTMLElement>('[aria-hidden] > *')].map((circle) => {
    const radius = Number.parseFloat(circle.style.width) / 2;
    const sides = ['top', 'bottom', 'left', 'right'] as const;
    const usedSides = sides.filter((side) => circle.style[side] !== '');
    return Object.fromEntries(
      usedSides.map((side) => [side, Math.round(Number.parseFloat(circle.style[side]) + radius)]),
    );
  });
}

test('the circles lie in opposite corners, and `offset` sets how far they extend beyond the sides', () => {
  expect(centres({ height: 200 })).toEqual([
    { top: 50, right: 0 },
    { bottom: 50, left: 0 },
  ]);
  expect(centres({ height: 240, offset: 3, horizontalFlipped: true })).toEqual([
    { top: 60, left: 20 },
    { bottom: 60, right: 20 },
  ]);
});
