/*
 * Loads a Tavro history through the real store operation to check which transactions survive when
 * many newer ones pile up in front of them. Each test first sends its transactions, then builds a
 * store from that wallet's repositories, sets an account, loads one chain and searches the stored
 * rows for an amount.
 */
import { expect, test, vi } from 'vitest';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { openTavro } from '@/repositories/tavro/openForTests';
import { configureStore } from '@/store/configureStore';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { setAccountCurrentAuthActionCreator } from '../account/actions';
import { getTransfersInfo } from './operations';

// An iPhone opens its key store without the PIN screen.
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));
vi.setConfig({ testTimeout: 60_000 });

test('a payee on Tavro cannot push a payment off the history with tiny ones', async () => {
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
  const payer = await openTavro(tavroSeeds.tara.secret);
  const payee = await openTavro(tavroSeeds.theo.secret);
  await payer.send(payee.addressOn('X'), 123n);
  // One more than the 20 newest that get listed, so the payment of 123 can only appear among the
  // older ones that the wallet made itself.
  for (let amount = 1n; amount <= 21n; amount++) await payee.send(payer.addressOn('X'), amount);
  const { store } = configureStore(payer.set);
  // Without a current account getTransfersInfo returns before it reads anything. The Tavro branch
  // does not use the actor.
  store.dispatch(setAccountCurrentAuthActionCreator({ actor: '', keys: [] }));
  await store.dispatch(getTransfersInfo('TAVRO', undefined, 'X'));
  const { list = [] } = store.getState().assetsTransfers.TAVRO_undefined_X ?? {};
  expect(JSON.stringify(list)).toContain('"amount":"123"');
});

test('a delegation stays in the history behind many newer moves', async () => {
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
  const { set, exportCoins } = await openTavro(tavroSeeds.tara.secret);
  // 20 moves fill the newest rows and 20 more the older own ones. The delegation, which must exist
  // before the test, lies behind all 41 and is kept only because of its type.
  for (let moves = 0; moves < 41; moves++) await exportCoins('P', 'X', 1n);
  const { store } = configureStore(set);
  store.dispatch(setAccountCurrentAuthActionCreator({ actor: '', keys: [] }));
  await store.dispatch(getTransfersInfo('TAVRO', undefined, 'P'));
  const { list = [] } = store.getState().assetsTransfers.TAVRO_undefined_P ?? {};
  expect(JSON.stringify(list)).toContain('"stakeAmt":"250000000000"');
});
