import { verdictTimeout } from '@libs/tavro-client/kit/signedTx';
import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { AppContext, type AppContextValue } from '@/hooks/useAppContext';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { openTavro } from '@/repositories/tavro/openForTests';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { shownToasts } from '@/services/feedback/toast';
import { settings } from '@/settings/settings';
import { configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import { setTokensUpdateStatusActionCreator } from '@/store/tokens/actions';
import { translate } from '@/translations/translate';
import { ERequestStatusType } from '@/types/enums';
import { SandboxControl } from '../../../sandbox/control';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { UnfinishedMovesPrompt } from './UnfinishedMovesPrompt';

vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));
vi.setConfig({ testTimeout: 60_000 });

const control = new SandboxControl(new URL(settings.explorerApi).origin);

test('coins of an interrupted move are offered when the node responds and at each visit, until they arrive or the user declines', async () => {
  verdictTimeout.ms = 300;
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  const unlock = vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
  await (await openTavro(tavroSeeds.theo.secret)).exportCoins('X', 'P', 5_000_000_000n);
  const { set: repositories } = await openTavro(tavroSeeds.theo.secret);
  const { store, persistor } = configureStore(repositories);
  initCustomHooks({ repositories, persistor });
  const { wrapper, blur, focus } = screenForTests();
  const look = vi.spyOn(repositories.transaction, 'findUnfinishedMoves');
  await control.fault('tavro/node', { status: 503 });
  render(
    <AppContext value={{ isDataLoaded: true } as AppContextValue}>
      <Provider store={store}>
        <UnfinishedMovesPrompt />
      </Provider>
    </AppContext>,
    { wrapper },
  );
  const expectOffer = () =>
    act(() =>
      expect
        .poll(() => currentConfirm.get()?.title, { timeout: 5000 })
        .toBe(translate('send.waitingCoins.title')),
    );
  const answer = (button: 0 | 1) =>
    act(async () => {
      currentConfirm.close(currentConfirm.get()?.buttons[button]);
      currentConfirm.closed();
    });
  const returnHome = () => {
    blur();
    focus();
  };

  await act(async () => expect(await look.mock.results[0]?.value).toEqual([]));
  await control.fault('tavro/node', null);
  act(() => void store.dispatch(setTokensUpdateStatusActionCreator(ERequestStatusType.success)));

  unlock.mockRejectedValueOnce(new UserCancelledError('Cancelled'));
  await control.run('tavro.submitFaults', 'tavro', 'P', 'refused');
  for (const toasts of [1, 2]) {
    await expectOffer();
    await answer(1);
    await act(() => expect.poll(() => shownToasts.get().length, { timeout: 5000 }).toBe(toasts));
    returnHome();
  }
  await expectOffer();
  await answer(0);
  look.mockClear();
  returnHome();
  await act(async () => expect(await look.mock.results[0]?.value).toHaveLength(1));
  expect(currentConfirm.get()).toBeUndefined();
});
