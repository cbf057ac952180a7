import { simulatedPhone } from '../simulatedPhone';
import type { Compose } from './compose';

/** Only the simulated phone has these apps: the web build offers no invitations. */
export const compose: Compose = {
  textMessage: async (recipient, text) =>
    simulatedPhone?.showDraft(`Message ${recipient}`.trim(), text),
  email: async (text) => simulatedPhone?.showDraft('Mail', text),
};
