/*
 * Checks how the raw data of an asset is divided into short and long attributes.
 */
import { expect, test } from 'vitest';
import { getNonMediaAssetAttributes } from './attributes';

test('numbers and strings are short or long attributes, and media and other values are left out', () => {
  // Excluded keys are compared exactly, so "model" is dropped and "Model" stays. The number has
  // eleven digits but is still short, because only strings are measured.
  const { shortAttributes, longAttributes } = getNonMediaAssetAttributes({
    name: 'Fox',
    image: 'QmFox',
    model: 'QmModel',
    Model: 'T',
    ten: '0123456789',
    eleven: '0123456789a',
    empty: '',
    power: 12345678901,
    nested: { a: 'b' },
    list: ['a'],
    flag: true,
    nothing: null,
  });
  expect(shortAttributes.map(({ key }) => key)).toEqual(['Model', 'ten', 'empty', 'power']);
  expect(longAttributes).toEqual([{ key: 'eleven', value: '0123456789a' }]);
});
