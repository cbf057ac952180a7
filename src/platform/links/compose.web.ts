import { simulated } from '../simulated';
import type { Compose } from './compose';

/** Only the simulated phone has these apps: the web build offers no invitations. */
export const compose: Compose = {
  textMessage: async (recipient, text) => simulated?.showDraft(`Message ${recipient}`.trim(), text),
  email: async (text) => simulated?.showDraft('Mail', text),
};
