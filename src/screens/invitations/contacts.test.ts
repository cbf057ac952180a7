import { expect, test } from 'vitest';
import { contactSearch, getContactBackgroundStyle, getContactInitials } from './contacts';

const contacts = [
  { id: '123', givenName: 'Anna', familyName: 'berg', number: '+1 (200) 555-0100' },
  { id: '10', middleName: 'Joanne' },
  { id: 'xyz', givenName: '🙂 Bo' },
];

test.each([
  ['', ['123', '10', 'xyz']],
  ['ANN', ['123', '10']],
  ['0055501', ['123']],
  ['(200)', ['123']],
  ['anna ', []],
  ['undefined', []],
])('a search for %j finds the contacts %j', (text, ids) => {
  expect(contactSearch(contacts)(text).map(({ id }) => id)).toEqual(ids);
});

test('initials come from given and family name, the colour from hex digits in the id', () => {
  expect(contacts.map(getContactInitials)).toEqual(['AB', '', '🙂']);
  expect(contacts.map(({ id }) => getContactBackgroundStyle(id).backgroundColor)).toEqual([
    '#00718A',
    '#6F006F',
    undefined,
  ]);
});
