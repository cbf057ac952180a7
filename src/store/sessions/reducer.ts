import { isSameSession } from '@/repositories/linkSessions/sessionRecord';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import type { Action } from '../createAction';
import {
  removeSession,
  resetSessionsActionCreator,
  setSessionsEvent,
  setSessionsSync,
} from './actions';
import { sessionsSelector } from './selector';
import { DEFAULT_STATE_SESSIONS, type SessionsByActor, type SessionsState } from './state';

/** The field that holds the time of the last socket event of each type. */
const timeOfEvent: Record<string, keyof SessionsState | undefined> = {
  onclose: 'lastClose',
  oncreate: 'lastCreate',
  onopen: 'lastOpen',
  onping: 'lastPing',
  onmessage: 'lastMessage',
};

export function sessionsReducer(state = DEFAULT_STATE_SESSIONS, action: Action): SessionsByActor {
  const change = (actor: string, fields: SessionsState): SessionsByActor => ({
    ...state,
    [actor]: { ...sessionsSelector({ sessions: state }, actor), ...fields },
  });

  if (setSessionsEvent.match(action)) {
    const { actor, event } = action.payload;
    const now = new Date().toISOString();
    const time = timeOfEvent[event.type];
    return change(actor, {
      lastEvent: now,
      lastEventType: event.type,
      lastEventData: JSON.stringify(event.event),
      ...(time && { [time]: now }),
    });
  }
  if (setSessionsSync.match(action)) {
    const { actor, storage } = action.payload;
    return change(actor, {
      linkId: storage.linkId,
      linkUrl: storage.linkUrl || DEFAULT_SERVICE,
      sessions: storage.sessions ?? [],
      requestKey: storage.requestKey?.toString(),
    });
  }
  if (removeSession.match(action)) {
    const { actor, session } = action.payload;
    const { sessions = [] } = sessionsSelector({ sessions: state }, actor);
    return change(actor, { sessions: sessions.filter((other) => !isSameSession(other, session)) });
  }
  if (resetSessionsActionCreator.match(action)) return DEFAULT_STATE_SESSIONS;
  return state;
}
