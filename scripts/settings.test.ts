import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import example from '../settings/example.json';
import sandbox from '../settings/sandbox.json';
import { missingFields } from './settings';

test('the example has the same fields as the settings', () => {
  expect(missingFields(example, sandbox)).toEqual([]);
  expect(missingFields(sandbox, example)).toEqual([]);
  expect(missingFields(example, { ...sandbox, images: { proxy: 1 } })).toEqual(
    Object.keys(example.images).map((name) => `images.${name}`),
  );
});

test('the README explains every field of the settings', () => {
  const readme = readFileSync('settings/README.md', 'utf8');
  const explained = [...readme.matchAll(/^\| (`.*?`) \|/gm)]
    .flatMap(([, names = '']) => names.replaceAll('`', '').split(', '))
    .map((name) => new RegExp(`^${name.replaceAll('.', '\\.').replaceAll('*', '.+')}$`));
  const fields = (value: object, at = ''): string[] =>
    Object.entries(value).flatMap(([key, inner]) =>
      typeof inner === 'object' && !Array.isArray(inner)
        ? fields(inner, `${at}${key}.`)
        : [at + key],
    );
  const unexplained = fields(example).filter((field) => !explained.some((row) => row.test(field)));
  expect(unexplained).toEqual([]);
});
