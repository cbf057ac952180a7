/*
 * Runs a log-out against a real store and the secure storage, with only the restart of the app
 * replaced, and then looks at what is left in the storage.
 */
import { renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { openSecureStore } from '@/platform/vault/secureStore';
import { appService } from '@/services/appService';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { AppContext, type AppContextValue } from './useAppContext';
import { useLogout } from './useLogout';

test('a log-out deletes the stored proofs of identity, with which somebody else could log in to services', async () => {
  await appService.initialize();
  const proofs = openSecureStore({ service: 'norvix.deposit_proofs' });
  // Without this entry the store could be empty from the start, and the final check would prove
  // nothing.
  await proofs.setItem('generateauth:alice:active:norvix', '{}');
  const { store } = configureStore({} as RepositorySet);
  const app = { resetAppStateWithNewChain: async () => {} } as unknown as AppContextValue;
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <AppContext value={app}>{children}</AppContext>
    </Provider>
  );
  // The keys are read as soon as this promise resolves, so the deletion has to finish within the
  // log-out.
  await renderHook(useLogout, { wrapper }).result.current.logout();
  expect(await proofs.getAllKeys()).toEqual([]);
});
