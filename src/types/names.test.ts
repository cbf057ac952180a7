import { expect, test } from 'vitest';
import * as actionTypes from './actionTypes';
import { EScreens } from './screens';
import { EStoreKeys } from './storeKeys';

test.each([
  ['action types', Object.values(actionTypes).flatMap((group) => Object.values<string>(group))],
  ['routes', Object.values(EScreens)],
  ['stored items', Object.values(EStoreKeys)],
])('no two %s share a name', (_, names) => {
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
});
