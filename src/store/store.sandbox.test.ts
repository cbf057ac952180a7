import { beforeEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import type { AuthRecord } from '@/types/accounts';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { SandboxControl } from '../../sandbox/control';
import { seeds } from '../../sandbox/seeds';
import { loadAccountsByKeysList } from './account/accountsOfStoredKeys';
import {
  resetChainAndTavroActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
} from './account/actions';
import { registerAccount } from './account/register';
import { getWalletAddress } from './account/walletSessions';
import { configureStore } from './configureStore';
import { initState } from './initState';
import { switchChainResetActions } from './resetActions';
import { resetStakingActionCreator } from './staking/actions';
import { resetAssetsActionCreator } from './tokens/actions';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

/** Starts the store as the app does. */
async function start() {
  await appService.initialize();
  const repositories = await initRepositories();
  const { store, persistor } = configureStore(repositories);
  repositories.setStoreToAllRepositories(store);
  await appService.wallet.initApp(repositories, store);
  await persistor.persist();
  return { ...persistor, ...store };
}
type Started = Awaited<ReturnType<typeof start>>;

const accounts = (store: Started): AuthRecord[] => store.getState().account.allAuths ?? [];

async function logIn(store: Started, publicKey: string, actor: string): Promise<void> {
  await store.dispatch(loadAccountsByKeysList([publicKey]));
  const auth = accounts(store).find((account) => account.actor === actor);
  if (!auth) throw new Error(`${actor} was not found`);
  store.dispatch(selectAccount(auth));
}

/** Loads the data of the first screens, with the account's profile. */
const loadFirstData = (store: Started) => initState(store, true, true);

const balanceOf = async (actor: string, network = 'norvix') => {
  const text = await control.run<string>('norvix.balance', network, actor, 'NVX');
  return text.replace(/\D/g, '');
};
const shownBalance = (store: Started) =>
  store.getState().tokens.assets.find(({ symbol }) => symbol === 'NVX')?.amount;

/** Runs `change` while the first data are being loaded. The responses arrive only after `change` has ended. */
async function whileLoading(store: Started, change: () => Promise<void>): Promise<void> {
  await control.fault('*', { delay: 1500 });
  let isLoading = true;
  const load = loadFirstData(store).then(() => {
    isLoading = false;
  });
  await vi.waitFor(async () => expect(await control.requests()).not.toHaveLength(0));
  await control.fault('*', null);
  await change();
  expect(isLoading).toBe(true);
  await load;
}

beforeEach(() => control.reset());

test('a log-in with a key loads the data of the account, and a restart restores the saved part', async () => {
  const store = await start();
  await logIn(store, seeds.alice.publicKey, 'alice');
  await loadFirstData(store);

  const { applicationStatus, account, settings: chosen, staking } = store.getState();
  expect(applicationStatus.initState).toBe('success');
  expect(account.currentAuth).toMatchObject({ actor: 'alice', permission: 'active' });
  expect(account.currentAuth?.name).toBeTruthy();
  expect(account.chain?.account_name).toBe('alice');
  expect(shownBalance(store)).toBe(await balanceOf('alice'));
  expect(chosen.allCurrencies.EUR).toBeGreaterThan(0);
  expect(Number(staking[appService.constants.STORE_TOKEN_ID]?.stake?.quantity)).toBeGreaterThan(0);

  await store.flush();
  await store.stop();
  const again = (await start()).getState();
  expect([again.account, again.staking, again.settings]).toEqual([account, staking, chosen]);
  expect(again.tokens.assets).toEqual([]);
});

test('a sign-up with the code from the e-mail creates an account and selects it', async () => {
  const store = await start();
  const { publicKey } = seeds.stranger;
  const wanted = {
    email: 'sam@mail.example',
    name: 'Sam',
    chainAccount: 'samsmith',
    verificationCode: '',
    ownerPublicKey: publicKey,
    activePublicKey: publicKey,
  };
  await expect(store.dispatch(registerAccount(wanted))).rejects.toThrow('mfa_required');
  expect(store.getState().account).toEqual({});

  const [mail] = await control.run<{ code: string }[]>('identity.mails');
  await store.dispatch(registerAccount({ ...wanted, verificationCode: mail?.code }));
  const auth = { actor: 'samsmith', permission: 'active', name: 'Sam', keys: [publicKey] };
  // Nothing else of the service's response is saved.
  const tavro = { user: { chainAccount: 'samsmith' } };
  expect(store.getState().account).toEqual({ currentAuth: auth, allAuths: [auth], tavro });
  expect(store.dispatch(getWalletAddress())).toBe('samsmith');
});

test('data that arrive late for the previous account are dropped', async () => {
  const store = await start();
  await logIn(store, seeds.carol.publicKey, 'carol');
  const bakery = accounts(store).find(({ actor }) => actor === 'carolbakery') ?? {};
  const resets = [
    resetChainAndTavroActionCreator(),
    resetAssetsActionCreator(),
    resetStakingActionCreator(),
  ];
  const shown = () => {
    const { account, staking, tokens } = store.getState();
    return { account, staking, assets: tokens.assets };
  };
  let before: unknown;
  await whileLoading(store, async () => {
    for (const action of [...resets, selectAccount(bakery)]) store.dispatch(action);
    await loadFirstData(store);
    before = shown();
  });
  expect(shown()).toEqual(before);
  expect(shown().account.currentAuth?.name).toBe("Carol's Bakery");
  expect(shown().assets.map(({ symbol }) => symbol)).toEqual(['XUSDC']);
});

test('data that arrive late for the previous network are neither shown nor saved', async () => {
  const old = await start();
  await logIn(old, seeds.alice.publicKey, 'alice');
  const network: ChainName = 'norvix-test';
  let store = old;
  await whileLoading(old, async () => {
    await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
    await appService.initialize();
    for (const reset of switchChainResetActions) old.dispatch(reset);
    old.dispatch(
      selectAccount({ actor: 'alice', permission: 'active', keys: [seeds.alice.publicKey] }),
    );
    await old.flush(network);
    await old.stop();

    store = await start();
    await loadFirstData(store);
  });
  await store.flush();
  expect(shownBalance(store)).toBe(await balanceOf('alice', network));
  const { account, staking } = store.getState();
  await old.flush();
  const again = (await start()).getState();
  expect([again.account, again.staking]).toEqual([account, staking]);
  // `authSequence` is the list of accounts, which is saved apart from the state.
  expect(appService.authUtils.authSequence).toHaveLength(1);
});
