import type { InviteContact } from '../device/contacts';
import { phoneSettings } from './owner';

const givenNames = 'Anna Ben Chloé Daniel Elif Femi Greta Hiro Ines Joanne Kofi Lena'.split(' ');
const familyNames = 'Berg Costa Dubois Eze Fischer Haddad Ito Novak Okafor Rossi Singh'.split(' ');

/** Returns `contactCount` invented people, whose phone numbers belong to nobody. */
export const readContacts = (): InviteContact[] =>
  Array.from({ length: phoneSettings().contactCount }, (_, i) => ({
    id: String(i + 1),
    givenName: givenNames[i % givenNames.length],
    familyName: familyNames[i % familyNames.length],
    number: `+1 (${200 + Math.floor(i / 100)}) 555-01${String(i % 100).padStart(2, '0')}`,
  }));
