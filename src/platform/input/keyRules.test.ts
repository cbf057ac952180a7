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
  ['at once', 1, 250, () => {}],
  ['after a pause', 2, 600, () => {}],
  ['after another key', 2, 250, () => press('1', 100)],
  ['after a click', 2, 250, send('pointerdown')],
  ['after a paste', 2, 250, send('input')],
])('Enter, pressed again %s, submits %i time(s)', (_name, submits, time, between) => {
  const submit = vi.fn();
  const stops = [applyKeyRules(), onEnterKey(submit)];
  press('Enter', 0);
  between();
  press('Enter', time);
  for (const stop of stops) stop();
  expect(submit).toHaveBeenCalledTimes(submits);
});
