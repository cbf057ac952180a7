/*
 * Runs `enterAccount` with fake timers against a fetch and token calls that never answer. The
 * first log-in must still return true once its wait runs out, and the second must return false
 * because the account state is reset during that wait.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import type { RepositorySet } from '@/types/repositories';
import { configureStore } from '../configureStore';
import { resetAccountActionCreator } from './actions';
import { enterAccount } from './enterAccount';

test('a log-in ends even if services hang, and returns false if the user has left the account', async () => {
  await appService.initialize();
  vi.useFakeTimers();
  // This promise never settles, so nothing but the time limit in `enterAccount` can end the wait.
  const hang = () => new Promise<never>(() => {});
  vi.spyOn(globalThis, 'fetch').mockImplementation(hang);
  onTestFinished(() => void vi.useRealTimers().restoreAllMocks());
  const tokens = { fetchAllTokens: hang, getAccountAssets: hang };
  const { store } = configureStore({ family: 'EVM', tokens } as unknown as RepositorySet);

  const logIn = store.dispatch(enterAccount({ actor: 'alice' }));
  await vi.advanceTimersByTimeAsync(5000);
  expect(await logIn).toBe(true);

  const cancelledLogIn = store.dispatch(enterAccount({ actor: 'bruno' }));
  store.dispatch(resetAccountActionCreator());
  await vi.advanceTimersByTimeAsync(5000);
  expect(await cancelledLogIn).toBe(false);
});
