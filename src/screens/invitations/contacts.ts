import type { InviteContact } from '@/platform/device/contacts';
import { hexExclusionRegex, nonDigitRegex } from '@/types/patterns';

// biome-ignore format: a palette reads better as a block
const AVATAR_COLORS = [
  '#00488A', '#4D008A', '#00718A', '#008A48', '#77008A', '#8A6300', '#00687A', '#6C006C', '#007D8A',
  '#008A29', '#8A006B', '#8A7F00', '#005A72', '#623D62', '#006E7D', '#007A3B', '#6F006F',
];

const uuidToNumber = (id: string): number => Number.parseInt(id.replace(hexExclusionRegex, ''), 16);

/**
 * Returns the background of a contact without a photo. The same contact always gets the same
 * colour.
 */
export const getContactBackgroundStyle = (id: string) => ({
  backgroundColor: AVATAR_COLORS[uuidToNumber(id) % AVATAR_COLORS.length],
});

/**
 * Returns the first letters of both names. Destructuring takes a whole code point, so that no emoji
 * is cut in half.
 */
export const getContactInitials = ({ givenName = '', familyName = '' }: InviteContact): string =>
  [givenName, familyName]
    .map(([first]) => first ?? '')
    .join('')
    .toUpperCase();

export const fullNameOf = ({ givenName, middleName, familyName }: InviteContact): string =>
  [givenName, middleName, familyName].filter(Boolean).join(' ');

const phoneDigitsOf = ({ number = '' }: InviteContact): string => number.replace(nonDigitRegex, '');

/** Returns the number for a text message. Without its "+" a foreign number would be somebody else's. */
export const messageNumberOf = (contact: InviteContact): string =>
  (contact.number?.trim().startsWith('+') ? '+' : '') + phoneDigitsOf(contact);

/** Returns a case-insensitive search in the names and numbers of the contacts. */
export function contactSearch(contacts: InviteContact[]): (text: string) => InviteContact[] {
  // The strings are prepared once and not for each typed letter. A query has no line breaks, so it
  // cannot match across two fields.
  const searchTexts = contacts.map((contact) =>
    [
      contact.givenName,
      contact.middleName,
      contact.familyName,
      contact.number,
      phoneDigitsOf(contact),
    ]
      .join('\n')
      .toLowerCase(),
  );
  return (text) => {
    const query = text.toLowerCase();
    return query ? contacts.filter((_, i) => searchTexts[i]?.includes(query)) : contacts;
  };
}
