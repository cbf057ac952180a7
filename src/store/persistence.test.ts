import { BN } from '@libs/tavro-client/bn';
import { beforeEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { requestKeyStore } from '@/repositories/linkSessions/channelStore';
import { appService } from '@/services/appService';
import type { TavroTransfer } from '@/types/history';
import type { RepositorySet } from '@/types/repositories';
import {
  addAccountAuthsActionCreator,
  setAccountChainActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
} from './account/actions';
import { configureStore } from './configureStore';
import { saveEntryAttempts } from './entryAttempts/savedAttempts';
import { setDisabledChains } from './portfolio/actions';
import { setSessionsSync } from './sessions/actions';
import { setDelegatorActionCreator, setTavroValidatorsActionCreator } from './staking/actions';
import { setAccountAssetsActionCreator } from './tokens/actions';
import { setAssetsTransfersActionCreator } from './transfers/actions';

const ITEM_KEY = 'persist:root';
const image = (name: string) => `iVBORw0KGgo${name}`.padEnd(10_000, 'A');
const selectAccount = (actor: string, avatar = image(actor)) =>
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator({ actor, avatar, keys: [] });
const actorIn = async (store: ReturnType<typeof start>) =>
  (await store).getState().account.currentAuth?.actor;

/** Starts the store as the app does. */
async function start() {
  const { store, persistor } = configureStore({} as RepositorySet);
  await persistor.persist();
  return { ...persistor, ...store };
}

beforeEach(async () => {
  vi.restoreAllMocks();
  await appService.initialize();
});

test('the state is restored without its secrets, and an image is saved only once', async () => {
  // The big integer 5 is saved as "~n5". This memo must remain a string.
  const memo = '~n5';
  const row = { to: 'bob', avatar: image('bob'), memo, amount: '1' };
  const move: TavroTransfer = {
    type: 'BaseTx',
    transactionId: '1',
    balances: { T: { id: 'T', amount: new BN('90071992547409931'), decimals: 9, symbol: 'T' } },
  };
  const session = { name: 'a', publicKey: 'b', network: 'c', actor: 'alice', permission: 'active' };
  const storage = { linkId: '1', linkUrl: 'links', sessions: [session], requestKey: 'SECRET' };

  const first = await start();
  first.dispatch(selectAccount('alice'));
  first.dispatch(setAssetsTransfersActionCreator({ symbol: 'NVX', transfers: [row, row] }));
  first.dispatch(setAssetsTransfersActionCreator({ symbol: 'T', chain: 'P', transfers: [move] }));
  first.dispatch(setSessionsSync({ actor: 'alice', storage }));
  first.dispatch(setDisabledChains(['ethereum']));
  first.dispatch(setAccountAssetsActionCreator([{ symbol: 'NVX', amount: '1', decimals: 4 }]));
  await first.flush();

  const item = localStorage.getItem(ITEM_KEY) ?? '';
  expect(item).not.toContain('SECRET');
  expect(item.split(image('bob'))).toHaveLength(2);

  const second = (await start()).getState();
  const { account, assetsTransfers, sessions, portfolio } = first.getState();
  expect(second).toMatchObject({ account, assetsTransfers, portfolio, tokens: { assets: [] } });
  expect(second.assetsTransfers.T_undefined_P?.list).toEqual([move]);
  expect(second.sessions).toEqual({ alice: { ...sessions.alice, requestKey: undefined } });
});

test('the keys of linked sites are moved from the state of an older version to the secure store', async () => {
  const first = await start();
  const storage = { linkId: '1', linkUrl: 'links', sessions: [] };
  first.dispatch(setSessionsSync({ actor: 'alice', storage }));
  await first.flush();
  const item = localStorage.getItem(ITEM_KEY) ?? '';
  localStorage.setItem(
    ITEM_KEY,
    item.replace('"linkId":"1"', '"linkId":"1","requestKey":"SECRET"'),
  );

  const second = await start();
  expect(await requestKeyStore().getItem('alice')).toBe('SECRET');
  await second.flush();
  expect(localStorage.getItem(ITEM_KEY)).toContain('"linkId":"1"');
  expect(localStorage.getItem(ITEM_KEY)).not.toContain('SECRET');
});

test.each([
  ['an incomplete', '{"account":{"value"'],
  ['an empty', 'null'],
])('with %s saved state the app starts empty, and keeps a copy of it', async (_name, item) => {
  localStorage.setItem(ITEM_KEY, item);
  const logged = vi.spyOn(debug, 'error');
  const store = await start();
  expect(logged).toHaveBeenCalledOnce();
  expect(localStorage.getItem(`${ITEM_KEY}:broken`)).toBe(item);
  expect(store.getState()).toMatchObject({ account: {}, wcSessions: [] });

  store.dispatch(selectAccount('alice'));
  await store.flush();
  expect(await actorIn(start())).toBe('alice');
});

test('if one slice has a wrong shape, the account is still restored', async () => {
  const before = await start();
  before.dispatch(selectAccount('alice'));
  await before.flush();
  const { wcSessions: _, ...slices } = JSON.parse(localStorage.getItem(ITEM_KEY) ?? '');
  const item = JSON.stringify({ wcSessions: { value: {}, pictures: [] }, ...slices });
  localStorage.setItem(ITEM_KEY, item);

  // The second start finds the same item, because nothing has changed since the first.
  for (let starts = 0; starts < 2; starts++) {
    const { account, wcSessions } = (await start()).getState();
    expect([account.currentAuth?.actor, wcSessions]).toEqual(['alice', []]);
  }
  expect(localStorage.getItem(`${ITEM_KEY}:broken`)).toBe(item);
});

const alice = { actor: 'alice', keys: [] };

test.each([
  ['account', { currentAuth: { ...alice, keys: 'PUB_K1_1' } }],
  ['account', { currentAuth: alice, allAuths: [null] }],
  ['account', { currentAuth: alice, chain: { permissions: 7 } }],
  ['sessions', { alice: { sessions: {} } }],
  ['wcSessions', [{ topic: 'a', peer: null }]],
  ['settings', { currentCurrency: 'EUR', currentLanguage: 'en', allCurrencies: null }],
  ['assetsTransfers', { NVX: { list: [{ amount: '1,5' }] } }],
  ['assetsTransfers', { T: { list: [{ balances: { T: { amount: '~nx' } } }] } }],
  ['assetsTransfers', { P: { list: [{ blockchainSpecificData: { potentialReward: 'x' } }] } }],
  ['staking', { NVX: { stake: { quantity: {}, decimals: 4 } } }],
  ['portfolio', { filterState: { chains: 'all' } }],
] as const)(
  'a saved slice "%s" with the value %j starts empty, and the others are restored',
  async (name, value) => {
    const empty = (await start()).getState()[name];
    const [other, saved] =
      name === 'wcSessions' ? (['sessions', {}] as const) : (['wcSessions', []] as const);
    localStorage.setItem(
      ITEM_KEY,
      JSON.stringify({
        [other]: { value: saved, pictures: [] },
        [name]: { value, pictures: [] },
      }),
    );
    const state = (await start()).getState();
    expect([state[name], state[other]]).toEqual([empty, saved]);
  },
);

test('an update of the app takes over the count of wrong PINs, even if it cannot restore the state', async () => {
  const before = await start();
  before.dispatch(selectAccount('alice'));
  await before.flush();
  localStorage.removeItem('entryAttempts');
  const { version, ...item } = JSON.parse(localStorage.getItem(ITEM_KEY) ?? '');
  const entryAttempts = { value: { attemptsCount: 6 }, pictures: [] };
  localStorage.setItem(ITEM_KEY, JSON.stringify({ ...item, entryAttempts, version: version + 1 }));
  const updated = (await start()).getState();
  expect([updated.account, updated.entryAttempts]).toEqual([{}, { attemptsCount: 6 }]);

  // The old count is still in the saved state, but counts only once.
  await saveEntryAttempts({});
  expect((await start()).getState().entryAttempts).toEqual({});
});

test('flush resolves when the last change is saved, and rejects if that fails', async () => {
  const store = await start();
  const write = AsyncWrapperStorage.setItem;
  const slowWrite = vi.spyOn(AsyncWrapperStorage, 'setItem').mockImplementation(async (...args) => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    await write(...args);
  });
  store.dispatch(selectAccount('alice'));
  const earlier = store.flush();
  await new Promise((resolve) => setTimeout(resolve, 5));
  store.dispatch(selectAccount('bob'));
  await store.flush();
  expect(await actorIn(start())).toBe('bob');
  await earlier;

  slowWrite.mockImplementation(async (name) => {
    if (name === ITEM_KEY) throw new Error('database or disk is full');
  });
  store.dispatch(selectAccount('carol'));
  await expect(store.flush()).rejects.toThrow('disk is full');
  slowWrite.mockRestore();
  await store.flush();
  expect(await actorIn(start())).toBe('carol');
});

test('changes are saved automatically, and a stopped store neither changes nor saves anything', async () => {
  const old = await start();
  old.dispatch(selectAccount('alice'));
  await vi.waitFor(() => expect(localStorage.getItem(ITEM_KEY)).toContain('alice'));
  old.dispatch(selectAccount('bob'));
  await old.flush();
  await old.stop();

  const next = await start();
  next.dispatch(selectAccount('carol'));
  await next.flush();
  old.dispatch(selectAccount('alice'));
  await old.flush();
  expect(appService.authUtils.authSequence[0]?.actor).toBe('carol');
  expect((await start()).getState().account.currentAuth?.actor).toBe('carol');
});

test('the saved state stays small enough to be read on Android, and the account is always in it', async () => {
  const manyImages = Array.from({ length: 100 }, (_, i) => ({ avatar: image(`${i}`) }));
  const store = await start();
  const restart = async () => {
    await store.flush();
    expect(localStorage.getItem(ITEM_KEY)?.length).toBeLessThan(600_000);
    return (await start()).getState();
  };
  store.dispatch(selectAccount('alice'));
  store.dispatch(setAssetsTransfersActionCreator({ symbol: 'NVX', transfers: manyImages }));
  const { account, assetsTransfers } = await restart();
  expect(account).toEqual(store.getState().account);
  expect(Object.values(assetsTransfers)[0]?.list?.[99]).toEqual({ avatar: '' });

  const validator = { nodeID: 'NodeID-1', endTime: '1', stakeAmount: '1', startTime: '1' };
  const validators = new Array(20_000).fill(validator);
  store.dispatch(setTavroValidatorsActionCreator(validators));
  const gifts = Array.from({ length: 3000 }, (_, i) => ({
    actor: `gift${i}`,
    keys: ['PUB_K1_'.padEnd(300)],
  }));
  store.dispatch(addAccountAuthsActionCreator(gifts));
  const state = await restart();
  expect([state.account.currentAuth, state.staking]).toEqual([account.currentAuth, {}]);

  const avatar = 'A'.repeat(700_000);
  store.dispatch(selectAccount('bob', avatar));
  expect((await restart()).account.currentAuth).toEqual({ actor: 'bob', avatar: '', keys: [] });

  // A lying node can return any number of permissions.
  const required_auth = { threshold: 1, keys: [], accounts: [], waits: [] };
  const permission = { perm_name: 'a', parent: '', required_auth };
  const permissions = new Array(20_000).fill(permission);
  store.dispatch(setAccountChainActionCreator({ account_name: 'bob', permissions }));
  expect((await restart()).account.currentAuth?.actor).toBe('bob');
  const unreadable = { account_name: 'bob', permissions: [], voter_info: { producers: {} as [] } };
  store.dispatch(setAccountChainActionCreator(unreadable));
  expect((await restart()).account.currentAuth?.actor).toBe('bob');
});

test('a node cannot prevent with nested lists that the account is saved', async () => {
  const nested = JSON.parse(`${'['.repeat(9000)}${']'.repeat(9000)}`);
  const store = await start();
  store.dispatch(selectAccount('carol'));
  const voter = { owner: 'carol', isqualified: 1, claimamount: 5, lastclaim: 1 };
  store.dispatch(setDelegatorActionCreator({ ...voter, nested } as typeof voter));
  const required_auth = { threshold: 1, keys: [], accounts: [], waits: nested };
  const permissions = [{ perm_name: 'active', parent: 'owner', required_auth }];
  store.dispatch(setAccountChainActionCreator({ account_name: 'carol', permissions }));
  await store.flush();
  const { account, staking } = (await start()).getState();
  expect(account.currentAuth?.actor).toBe('carol');
  expect(Object.values(staking)[0]?.delegator).toMatchObject(voter);
});
