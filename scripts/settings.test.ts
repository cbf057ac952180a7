/*
 * Keeps the example settings, the sandbox's settings and the table in the README in step with each
 * other.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import example from '../settings/example.json';
import sandbox from '../settings/sandbox.json';
import { missingFields } from './settings';

test("settings/example.json has the same fields as the sandbox's settings", () => {
  // `missingFields` walks only the keys of its first argument, so it takes both directions to find
  // a surplus field on either side.
  expect(missingFields(example, sandbox)).toEqual([]);
  expect(missingFields(sandbox, example)).toEqual([]);
});

test('missingFields names each field that is missing or has another type', () => {
  // `proxy` has the wrong type and its siblings are absent, so every name under `images` is
  // expected.
  expect(missingFields(example, { ...sandbox, images: { proxy: 1 } })).toEqual(
    Object.keys(example.images).map((name) => `images.${name}`),
  );
});

test('settings/README.md explains every field', () => {
  const readme = readFileSync('settings/README.md', 'utf8');
  // One cell can hold several names, separated by commas, and a `*` in a name stands for one or
  // more characters.
  const explained = [...readme.matchAll(/^\| (`.*?`) \|/gm)]
    .flatMap(([, names = '']) => names.replaceAll('`', '').split(', '))
    .map((name) => new RegExp(`^${name.replaceAll('.', '\\.').replaceAll('*', '.+')}$`));
  const fields = (value: object, parent = ''): string[] =>
    Object.entries(value).flatMap(([key, inner]) =>
      typeof inner === 'object' && !Array.isArray(inner)
        ? fields(inner, `${parent}${key}.`)
        : [parent + key],
    );
  const unexplained = fields(example).filter((field) => !explained.some((row) => row.test(field)));
  expect(unexplained).toEqual([]);
});
