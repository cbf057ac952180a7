import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { BlurredCirclesBackground } from './BlurredCirclesBackground';

/** Returns how far the centre of each circle lies inside the edges that its style names. */
function middles(props: { horizontalFlipped?: boolean; height: number; offset?: number }) {
  const { container } = render(<BlurredCirclesBackground {...props} />);
  return [...container.querySelectorAll<HTMLElement>('[aria-hidden] > *')].map((circle) => {
    const radius = Number.parseFloat(circle.style.width) / 2;
    const sides = ['top', 'bottom', 'left', 'right'] as const;
    const set = sides.filter((side) => circle.style[side] !== '');
    return Object.fromEntries(
      set.map((side) => [side, Math.round(Number.parseFloat(circle.style[side]) + radius)]),
    );
  });
}

test('a circle half as wide as the backdrop is high sticks out of each of two corners', () => {
  expect(middles({ height: 200 })).toEqual([
    { top: 50, right: 0 },
    { bottom: 50, left: 0 },
  ]);
  expect(middles({ height: 240, offset: 3, horizontalFlipped: true })).toEqual([
    { top: 60, left: 20 },
    { bottom: 60, right: 20 },
  ]);
});
