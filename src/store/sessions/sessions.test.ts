import { expect, test } from 'vitest';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import { removeSession, setSessionsEvent, setSessionsSync } from './actions';
import { sessionsReducer } from './reducer';
import { sessionsSelector } from './selector';
import type { SessionsByActor } from './state';

test('the state has the linked sites of each account, and the last event of the channel for their requests', () => {
  const site = { name: 'a', publicKey: 'b', network: 'c', actor: 'alice', permission: 'active' };
  const other = { ...site, permission: 'owner' };
  const steps = [
    setSessionsEvent({ actor: 'alice', event: { type: 'onopen', event: { a: 1 } } }),
    setSessionsSync({ actor: 'alice', storage: { linkId: '1', sessions: [site, other] } }),
    removeSession({ actor: 'alice', session: { ...site, lastUsed: 'today' } }),
    setSessionsEvent({ actor: 'alice', event: { type: 'onerror', event: null } }),
    // This is a valid account name, but also a property of every object.
    removeSession({ actor: 'constructor', session: site }),
  ];
  const sessions = steps.reduce<SessionsByActor | undefined>(sessionsReducer, undefined) ?? {};
  const { lastOpen = '', lastEvent = '', ...alice } = sessionsSelector({ sessions }, 'alice');
  expect(alice).toEqual({
    linkId: '1',
    linkUrl: DEFAULT_SERVICE,
    requestKey: undefined,
    sessions: [other],
    lastEventType: 'onerror',
    lastEventData: 'null',
  });
  expect(lastOpen <= lastEvent && lastEvent <= new Date().toISOString()).toBe(true);
  expect(sessions.constructor).toEqual({ sessions: [] });
  expect(sessionsSelector({ sessions }, 'valueOf')).toEqual({ sessions: [] });
});
