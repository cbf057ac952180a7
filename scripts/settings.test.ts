import { expect, test } from 'vitest';
import example from '../settings/example.json';
import sandbox from '../settings/sandbox.json';
import { missingFields } from './settings';

test('the example lists every field of the settings, and none that is gone', () => {
  expect(missingFields(example, sandbox)).toEqual([]);
  expect(missingFields(sandbox, example)).toEqual([]);
  expect(missingFields(example, { ...sandbox, images: { proxy: 1 } })).toEqual(
    Object.keys(example.images).map((name) => `images.${name}`),
  );
});
