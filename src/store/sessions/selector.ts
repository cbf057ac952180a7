import type { SessionsByActor, SessionsState } from './state';

const NO_SESSIONS: SessionsState = { sessions: [] };

export const sessionsSelector = (
  { sessions }: { sessions: SessionsByActor },
  actor: string,
): SessionsState =>
  // "constructor" is a valid account name.
  (Object.hasOwn(sessions, actor) ? sessions[actor] : undefined) ?? NO_SESSIONS;
