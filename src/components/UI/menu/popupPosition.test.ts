import { expect, test } from 'vitest';
import { popupPosition } from './popupPosition';

const room = { width: 420, height: 800 };
const at = (x: number, y: number) => ({ x, y, width: 60, height: 30 });

test.each([
  ['no room above: below', { trigger: at(20, 100) }, { left: 20, top: 130, maxHeight: 670 }],
  ['room above', { trigger: at(20, 700) }, { left: 20, bottom: 100, maxHeight: 700 }],
  ['just enough room above', { trigger: at(20, 120) }, { left: 20, bottom: 680 }],
  ['room on neither side: the larger one', { trigger: at(20, 700), height: 900 }, { bottom: 100 }],
  ['its padding counts', { trigger: at(20, 120), paddingTop: 1 }, { left: 20, top: 150 }],
  ['in the right half: right edges meet', { trigger: at(340, 100) }, { right: 20, top: 130 }],
  ['moved in by its padding', { trigger: at(340, 100), paddingLeft: 8 }, { right: 28 }],
  ['a top of its own', { trigger: at(20, 700), top: 90 }, { left: 20, top: 90, maxHeight: 710 }],
])('%s', (_name, popup, place) => {
  expect(popupPosition({ room, width: 200, height: 120, ...popup })).toMatchObject(place);
});
