/*
 * Reads the simulated phone's contacts; without one the list is empty.
 */
import { simulatedPhone } from '../simulatedPhone';
import type { InviteContact } from './contacts';

export const readContacts = async (): Promise<InviteContact[]> =>
  simulatedPhone?.readContacts() ?? [];
