import { afterEach, expect, test } from 'vitest';
import { onBackButton } from './backButton';

const dialog = () => document.querySelector('dialog');
afterEach(() => dialog()?.remove());

test('the newest handler is called first, and the app goes to the background if none handles the press', () => {
  const called: string[] = [];
  const handler = (name: string, handlesPress: boolean) => () => {
    called.push(name);
    return handlesPress;
  };
  const stops = [
    onBackButton(handler('navigator', true)),
    onBackButton(handler('screen', false)),
    onBackButton(handler('sheet', true)),
  ];
  previewPhone?.pressBack();
  expect(called).toEqual(['sheet']);

  stops[2]?.();
  previewPhone?.pressBack();
  expect(called).toEqual(['sheet', 'screen', 'navigator']);
  expect(dialog()).toBeNull();

  for (const stop of stops) stop();
  previewPhone?.pressBack();
  expect(called).toHaveLength(3);
  expect(dialog()?.textContent).toContain('The app is in the background');
});
