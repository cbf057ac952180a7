/*
 * Reads the simulation's contacts, or gives an empty list without one.
 */
import type { InviteContact } from './contacts';
import { simulated } from './simulated';

export const readContacts = async (): Promise<InviteContact[]> => simulated?.readContacts() ?? [];
