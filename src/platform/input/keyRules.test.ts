import { expect, test, vi } from 'vitest';
import { applyKeyRules } from './keyRules';
import { onEnterKey } from './pageKeys';

function press(key: string, timeStamp: number) {
  for (const type of ['keydown', 'keypress']) {
    const event = new KeyboardEvent(type, { key, bubbles: true });
    document.body.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
  }
}

const send = (type: string) => () => document.body.dispatchEvent(new Event(type));

test.each([
  ['at once', 250, () => {}, 1],
  ['after a pause', 600, () => {}, 2],
  ['after another key', 250, () => press('1', 100), 2],
  ['after a click', 250, send('pointerdown'), 2],
  ['after a paste', 250, send('input'), 2],
])('Enter, and Enter again %s', (_, time, between, submits) => {
  const submit = vi.fn();
  const stops = [applyKeyRules(), onEnterKey(submit)];
  press('Enter', 0);
  between();
  press('Enter', time);
  for (const stop of stops) stop();
  expect(submit).toHaveBeenCalledTimes(submits);
});
