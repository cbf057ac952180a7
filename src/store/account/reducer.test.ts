/*
 * Feeds sequences of actions to `accountReducer` and checks the current account and the order of
 * the list. The reducer passes its changes to `appService.authUtils`, so the app service must be
 * initialized before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { appService } from '@/services/appService';
import type { AccountState } from '@/types/state';
import type { Action } from '../createAction';
import {
  addAccountAuthsActionCreator,
  resetChainAndTavroActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
  setAccountAuthListActionCreator,
  setAccountCurrentAuthActionCreator,
  setCurrentAuthSelectedWAKey,
  updateAccountInfoActionCreator,
} from './actions';
import { accountReducer } from './reducer';

beforeEach(() => appService.initialize());

/**
 * Each call starts from the default state and applies the actions from left to right. The order
 * kept in `authUtils` is not reset between two calls in one test.
 */
const after = (...actions: Action[]) =>
  actions.reduce<AccountState | undefined>(accountReducer, undefined);
const namesOf = (state?: AccountState) => state?.allAuths?.map(({ actor }) => actor);

test('the current account comes first in the list, and new ones come last, without duplicates', () => {
  const others = [{ actor: 'carol' }, { actor: 'alice' }];
  const add = addAccountAuthsActionCreator(others);
  // The selections give bob, alice. The first `add` appends only carol, since alice is known, and
  // the second changes nothing.
  const state = after(selectAccount({ actor: 'alice' }), selectAccount({ actor: 'bob' }), add, add);
  expect(namesOf(state)).toEqual(['bob', 'alice', 'carol']);
  // Only the first name is compared below, because names from the sequence above may still follow
  // it.
  const loggedOut = after(selectAccount({ actor: 'dave' }), setAccountCurrentAuthActionCreator());
  expect(loggedOut?.currentAuth).toBeUndefined();
  expect(namesOf(loggedOut)?.[0]).toBe('dave');
});

test('a profile replaces only the fields that it has, and is ignored without an account', () => {
  const known = { actor: 'alice', name: 'Alice', avatar: 'old', shouldNotAskAccountName: true };
  // The empty name and the false flag count as missing, so only the avatar may change.
  const profile = { name: '', avatar: 'new', shouldNotAskAccountName: false };
  const state = after(
    selectAccount(known),
    selectAccount({ actor: 'bob' }),
    selectAccount(known),
    updateAccountInfoActionCreator(profile),
  );
  expect(state?.currentAuth).toEqual({ ...known, avatar: 'new' });
  expect(state?.allAuths?.[0]).toEqual({ ...known, avatar: 'new' });

  const key = {
    fullKey: 'A',
    key: { key: ['', ''] as [string, string], user_presence: 0, rpid: '' },
  };
  for (const action of [
    updateAccountInfoActionCreator(profile),
    setCurrentAuthSelectedWAKey(key),
  ]) {
    // Both actions need a current account. Without one the reducer returns the state as it was,
    // here the empty default.
    expect(after(action)).toEqual({});
  }
});

test('the open account gets the key that has replaced its own', () => {
  const alice = { actor: 'alice', name: 'Alice', permission: 'owner', keys: ['old'] };
  // The found record has no name, so the expected name can come only from the open account, while
  // the permission and keys come from the list.
  const found = { actor: 'alice', permission: 'active', keys: ['new'] };
  const state = after(selectAccount(alice), setAccountAuthListActionCreator([found]));
  expect(state?.currentAuth).toMatchObject({ ...found, name: 'Alice' });
});

test('a reset of the data from the chain keeps the current account', () => {
  const alice = { actor: 'alice' };
  const state = after(selectAccount(alice), resetChainAndTavroActionCreator());
  expect(state?.currentAuth).toBe(alice);
});
