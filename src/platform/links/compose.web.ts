import { simulated } from '../simulated';
import type { Compose } from './compose';

/** The web build invites nobody. */
export const compose: Compose = {
  textMessage: async (recipient, text) => simulated?.showDraft(`Message ${recipient}`.trim(), text),
  email: async (text) => simulated?.showDraft('Mail', text),
};
