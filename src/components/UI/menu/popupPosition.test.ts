import { expect, test } from 'vitest';
import { popupPosition } from './popupPosition';

const container = { width: 420, height: 800 };
const at = (x: number, y: number) => ({ x, y, width: 60, height: 30 });

test.each([
  [
    'opens below if it does not fit above',
    { trigger: at(20, 100) },
    { left: 20, top: 130, maxHeight: 670 },
  ],
  [
    'opens above if it fits there',
    { trigger: at(20, 700) },
    { left: 20, bottom: 100, maxHeight: 700 },
  ],
  ['opens above even if it only just fits', { trigger: at(20, 120) }, { left: 20, bottom: 680 }],
  [
    'opens on the side with more space if it fits on neither',
    { trigger: at(20, 700), height: 900 },
    { bottom: 100 },
  ],
  [
    'needs space for its padding too',
    { trigger: at(20, 120), paddingTop: 1 },
    { left: 20, top: 150 },
  ],
  [
    'is aligned with the right edge of a trigger in the right half',
    { trigger: at(340, 100) },
    { right: 20, top: 130 },
  ],
  [
    'in the right half is moved left by its left padding',
    { trigger: at(340, 100), paddingLeft: 8 },
    { right: 28 },
  ],
  [
    'opens at a given top',
    { trigger: at(20, 700), top: 90 },
    { left: 20, top: 90, maxHeight: 710 },
  ],
])('a popup %s', (_name, popup, position) => {
  expect(popupPosition({ container, width: 200, height: 120, ...popup })).toMatchObject(position);
});
