import { simulated } from '../simulated';
import type { InviteContact } from './contacts';

export const readContacts = async (): Promise<InviteContact[]> => simulated?.readContacts() ?? [];
