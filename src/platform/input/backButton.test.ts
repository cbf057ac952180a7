import { afterEach, expect, test } from 'vitest';
import { onBackButton } from './backButton';

const dialog = () => document.querySelector('dialog');
afterEach(() => dialog()?.remove());

test('a press goes to the newest handler that takes it, and if none does, the app goes to the background', () => {
  const asked: string[] = [];
  const handler = (name: string, takes: boolean) => () => {
    asked.push(name);
    return takes;
  };
  const stops = [
    onBackButton(handler('navigator', true)),
    onBackButton(handler('screen', false)),
    onBackButton(handler('sheet', true)),
  ];
  previewPhone?.pressBack();
  expect(asked).toEqual(['sheet']);

  stops[2]?.();
  previewPhone?.pressBack();
  expect(asked).toEqual(['sheet', 'screen', 'navigator']);
  expect(dialog()).toBeNull();

  for (const stop of stops) stop();
  previewPhone?.pressBack();
  expect(asked).toHaveLength(3);
  expect(dialog()?.textContent).toContain('The app is in the background');
});
