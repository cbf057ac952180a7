import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { RepositoriesEVM } from '@/repositories/evm/repositoriesEVM';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { RepositoriesTavro } from '@/repositories/tavro/repositoriesTavro';
import { walletAddressOf } from '@/services/accounts/walletAddress';
import { appService } from '@/services/appService';
import { convertTavroPhraseToEVMPvtKey } from '@/services/keys/conversions';
import { settings } from '@/settings/settings';
import type { AuthRecord } from '@/types/accounts';
import type { ChainName } from '@/types/chains';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import { EStoreKeys } from '@/types/storeKeys';
import { SandboxControl } from '../../sandbox/control';
import { evmAddresses } from '../../sandbox/evm/addresses';
import { seeds } from '../../sandbox/seeds';
import { tavroSeeds } from '../../sandbox/tavro/seeds';
import { loadAccountsByKeysList } from './account/accountsOfStoredKeys';
import { getAccountsForPbKey, openSecret } from './account/accountsOfTypedKey';
import {
  addAccountAuthsActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
} from './account/actions';
import { storeSecret } from './account/storeSecret';
import { switchAccount } from './account/switchAccount';
import { getWalletAddress } from './account/walletSessions';
import { configureStore } from './configureStore';
import { initState } from './initState';
import { assetsTokensSelector } from './selectors/assets';
import {
  hasAmountSelector,
  hasTotalSelector,
  needsRefreshSelector,
} from './selectors/dataAvailability';
import { tavroComposedValidatorsSelector } from './selectors/staking';
import { tavroValidationsSelector } from './selectors/stakingRewards';
import { fetchValidatorsMetadata } from './staking/operations';
import type { StoreOperation } from './state';
import { resetAssetsActionCreator } from './tokens/actions';
import { loadMarketsAndAssets } from './tokens/operations';
import { getTransfersInfo } from './transfers/operations';

// These tests run the store with the real repositories of the Tavro and EVM networks.

vi.setConfig({ testTimeout: 120_000 });
const control = new SandboxControl(new URL(settings.explorerApi).origin);

beforeEach(() => control.reset());
afterEach(() => vi.restoreAllMocks());

/** Starts the store as the app does. */
async function start(network: ChainName) {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
  await appService.initialize();
  const repositories = await initRepositories();
  const { store, persistor } = configureStore(repositories);
  repositories.setStoreToAllRepositories(store);
  await persistor.persist();
  return { ...persistor, ...store };
}

const openWallet =
  (keyOrPhrase: string): StoreOperation<Promise<void>> =>
  (_dispatch, _getState, { repositories }) =>
    repositories.initWallet({ keyOrPhrase });

/** Logs in, and loads the history of every asset. */
async function logInAndLoadAll(network: ChainName, secret: string) {
  const store = await start(network);
  const { publicKey } = await store.dispatch(openSecret(secret));
  const [auth = {}] = await store.dispatch(getAccountsForPbKey(publicKey));
  await store.dispatch(openWallet(secret));
  store.dispatch(selectAccount(auth));
  await initState(store, true);
  await store.dispatch(fetchValidatorsMetadata());
  for (const { symbol, contract, chain } of assetsTokensSelector(store.getState())) {
    await store.dispatch(getTransfersInfo(symbol, contract, chain));
  }
  return store;
}

test.each([
  ['tavro', tavroSeeds.tara.secret, 3],
  ['ethereum', seeds.alice.phrase, 5],
] as const)(
  'on %s all data are loaded, and a restart restores the saved ones',
  async (network, secret, historyCount) => {
    const logged = vi.spyOn(debug, 'error');
    const store = await logInAndLoadAll(network, secret);
    const state = store.getState();
    expect(hasTotalSelector(state)).toBe(true);
    const histories = Object.values(state.assetsTransfers).filter(({ list }) => list?.length);
    expect(histories).toHaveLength(historyCount);

    await store.flush();
    await store.stop();
    const restarted = await start(network);
    await restarted.stop();
    for (const slice of ['account', 'assetsTransfers', 'staking'] as const) {
      expect(restarted.getState()[slice]).toEqual(state[slice]);
    }
    expect(logged).not.toHaveBeenCalled();
  },
);

test('while the explorer is down, an EVM wallet updates its coin and keeps the known tokens', async () => {
  const { dispatch, getState, stop } = await logInAndLoadAll('ethereum', seeds.alice.phrase);
  onTestFinished(stop);
  const [coin, usdc = { symbol: '' }, ...others] = getState().tokens.assets;
  const known = () => ({
    assets: getState().tokens.assets,
    hasUsdc: hasAmountSelector(getState(), usdc),
    hasTotal: hasTotalSelector(getState()),
    needsRefresh: needsRefreshSelector(getState()),
  });
  await control.fault('evm-explorer/ethereum', { status: 503 });
  await control.run('evm.call', 'ethereum', 'anvil_setBalance', evmAddresses.alice, '0x7');
  const assets = [{ ...coin, amount: '7' }, usdc, ...others];
  await dispatch(loadMarketsAndAssets(true));
  expect(known()).toEqual({ assets, hasUsdc: true, hasTotal: true, needsRefresh: true });

  // After a switch of accounts the prices are known, but the balances are not.
  dispatch(resetAssetsActionCreator());
  for (const isUpdate of [false, true]) {
    await dispatch(loadMarketsAndAssets(isUpdate));
    expect(known()).toEqual({
      assets: [assets[0]],
      hasUsdc: false,
      hasTotal: false,
      needsRefresh: true,
    });
  }

  await control.fault('evm-explorer/ethereum', null);
  await dispatch(loadMarketsAndAssets(true));
  expect(known()).toEqual({ assets, hasUsdc: true, hasTotal: true, needsRefresh: false });
});

test('while one chain of Tavro does not respond, the balances of the others are shown and updated', async () => {
  const { dispatch, getState, stop } = await logInAndLoadAll('tavro', tavroSeeds.tara.secret);
  onTestFinished(stop);
  const all = getState().tokens.assets;
  const known = () => ({
    chains: getState().tokens.assets.map(({ chain }) => chain),
    hasX: hasAmountSelector(getState(), { symbol: 'TAVRO', chain: 'X' }),
    hasTotal: hasTotalSelector(getState()),
    needsRefresh: needsRefreshSelector(getState()),
  });
  await control.fault('tavro/node', { status: 503, path: '/ext/bc/X' });
  dispatch(resetAssetsActionCreator());
  await dispatch(loadMarketsAndAssets(true));
  expect(known()).toEqual({ chains: ['P', 'C'], hasX: false, hasTotal: false, needsRefresh: true });

  await control.fault('tavro/node', null);
  await dispatch(loadMarketsAndAssets(true));
  expect(known()).toMatchObject({ hasX: true, hasTotal: true, needsRefresh: false });
  expect(getState().tokens.assets).toEqual(all);
});

test('a Tavro wallet loads its delegations, and the names of the validators', async () => {
  const store = await logInAndLoadAll('tavro', tavroSeeds.tara.secret);
  await store.stop();
  const state = { ...store.getState(), activeAsset: { symbol: 'TAVRO', chain: 'P' } };
  expect(tavroValidationsSelector(state)).toHaveLength(2);
  const validators = tavroComposedValidatorsSelector(state);
  expect(validators).toHaveLength(5);
  expect(validators?.some(({ name }) => name)).toBe(true);
});

test('a key stays in the list if it is imported while the accounts are being loaded', async () => {
  const store = await start('ethereum');
  const first = { actor: '', keys: ['0x1'] };
  const second = { actor: '', keys: ['0x2'] };
  store.dispatch(addAccountAuthsActionCreator([first]));
  const reading = store.dispatch(loadAccountsByKeysList(['0x1', seeds.alice.publicKey], true));
  store.dispatch(addAccountAuthsActionCreator([second]));
  await reading;
  await store.stop();
  expect(store.getState().account.allAuths).toEqual([
    first,
    second,
    expect.objectContaining({ actor: 'alice' }),
  ]);
});

const pin = '123456';

test('balances of one derivation path are dropped if they arrive after the switch to the other', async () => {
  const { dispatch, getState, stop } = await start('tavro');
  onTestFinished(stop);
  await appService.settingsManager.setNVXDerivationActive(true);
  const opened = await dispatch(openSecret(seeds.alice.phrase));
  const [user = {}] = await storeSecret(opened, [{ actor: '', keys: [opened.publicKey] }], pin);
  await dispatch(openWallet(seeds.alice.phrase));
  dispatch(selectAccount(user));
  await dispatch(loadMarketsAndAssets());
  const amounts = () => getState().tokens.assets.map(({ amount }) => amount);
  const onDefaultPath = amounts();
  expect(onDefaultPath).not.toEqual(['0', '0', '0']);

  await control.fault('tavro/node', { delay: 1500 });
  const late = dispatch(loadMarketsAndAssets(true));
  const isWaiting = async () =>
    (await control.requests()).some(({ service, end }) => service === 'tavro/node' && !end);
  await vi.waitUntil(isWaiting);
  await control.fault('tavro/node', null);
  const open: StoreOperation<Promise<AuthRecord>> = (_dispatch, _getState, { repositories }) =>
    repositories.initWalletWithSelectedUser({ user, pin, path: ENVXTavroKeyDerivation.Backup });
  await dispatch(switchAccount(await dispatch(open)));
  await late;
  expect(amounts()).not.toEqual(onDefaultPath);
  // On a busy computer `switchAccount` resolves before the new balances have arrived.
  await expect.poll(amounts, { timeout: 30_000 }).toEqual(['0', '0', '0']);
});

test.each(['tavro', 'ethereum'] as const)(
  'on %s a phrase that is typed to add a wallet leaves the open one open',
  async (network) => {
    const { dispatch, stop } = await start(network);
    onTestFinished(stop);
    await dispatch(openWallet(seeds.alice.phrase));
    const address = dispatch(getWalletAddress());
    const { publicKey } = await dispatch(openSecret(tavroSeeds.tara.secret));
    expect(dispatch(getWalletAddress())).toBe(address);
    await dispatch(openWallet(tavroSeeds.tara.secret));
    expect(dispatch(getWalletAddress())).toBe(publicKey);
  },
);

test('if a wallet is opened again while it opens, the first attempt is cancelled and the second succeeds', async () => {
  await (await start('tavro')).stop();
  const set = await RepositoriesTavro.initialize();
  const open = () => set.initWallet({ keyOrPhrase: tavroSeeds.tara.secret });
  const [first, second] = await Promise.allSettled([open(), open()]);
  expect(first).toMatchObject({ reason: expect.any(UserCancelledError) });
  expect(second).toMatchObject({ status: 'fulfilled' });
});

const phrase = tavroSeeds.tara.secret;
const secrets = { phrase, key: convertTavroPhraseToEVMPvtKey(phrase) };

/** Stores a secret as a log-in does, and returns the record of its wallet. */
async function logIn(network: ChainName, secret: string): Promise<AuthRecord> {
  const { dispatch, stop } = await start(network);
  await stop();
  const opened = await dispatch(openSecret(secret));
  const accounts = await dispatch(getAccountsForPbKey(opened.publicKey));
  const [auth = {}] = await storeSecret(opened, accounts, pin);
  return auth;
}

async function addressesOnTavro(open: (set: RepositoriesTavro) => Promise<unknown>) {
  await (await start('tavro')).stop();
  const set = await RepositoriesTavro.initialize();
  await open(set);
  return set.address.getAllAddresses();
}

test('a Norvix phrase is stored once for both derivation paths, and its account has the address of the current path', async () => {
  const { phrase } = seeds.alice;
  await appService.settingsManager.setNVXDerivationActive(true);
  const first = await logIn('tavro', phrase);
  expect(walletAddressOf(first)).toBe(evmAddresses.alice);
  await appService.settingsManager.setNVXDerivationActive(false);
  const set = await RepositoriesTavro.initialize();
  await set.initWallet({ keyOrPhrase: phrase });
  const { address } = set;
  expect(address.getAddressC()).not.toBe(evmAddresses.alice);
  const second = await logIn('tavro', phrase);
  expect(second.keys?.[0]).toBe(first.keys?.[0]);
  for (const auth of [first, second]) expect(walletAddressOf(auth)).toBe(address.getAddressC());
  expect(await keychainAccessService.getAllKeys()).toHaveLength(1);

  // EVM networks have only one derivation path.
  expect((await logIn('ethereum', phrase)).keys).toEqual([first.keys?.[0]]);
  expect(walletAddressOf(first)).toBe(evmAddresses.alice);
});

test('if a stored key is typed again, its item is decrypted only once', async () => {
  const auth = await logIn('ethereum', secrets.key);
  const derive = vi.spyOn(crypto.subtle, 'deriveKey');
  expect(await logIn('ethereum', secrets.key)).toEqual(auth);
  expect(derive).toHaveBeenCalledOnce();
});

describe('a phrase and its own C-Chain key', () => {
  test.each([
    ['phrase', 'key', 'tavro'],
    ['key', 'phrase', 'tavro'],
    ['key', 'phrase', 'ethereum'],
    ['phrase', 'key', 'ethereum'],
  ] as const)(
    'keep their own addresses if the %s is stored first, and then the %s on %s',
    async (first, second, network) => {
      const accounts = {
        [first]: await logIn('tavro', secrets[first]),
        [second]: await logIn(network, secrets[second]),
      };
      for (const kind of [first, second]) {
        const user = accounts[kind] ?? {};
        expect(
          await addressesOnTavro((set) => set.initWalletWithSelectedUser({ user, pin })),
        ).toEqual(await addressesOnTavro((set) => set.initWallet({ keyOrPhrase: secrets[kind] })));
      }
      // If the secret is typed again, no new item is stored.
      expect(await logIn(network, secrets[second])).toEqual(accounts[second]);
      expect(await keychainAccessService.getAllKeys()).toHaveLength(2);
    },
  );

  test('are stored separately if they open different addresses on EVM networks', async () => {
    const { phrase } = seeds.alice;
    await (await start('tavro')).stop();
    await appService.settingsManager.setNVXDerivationActive(false);
    const ofPhrase = await logIn('tavro', phrase);
    const user = await logIn('ethereum', convertTavroPhraseToEVMPvtKey(phrase));

    const set = await RepositoriesEVM.initialize();
    await set.initWalletWithSelectedUser({ user, pin });
    expect(set.address.getAddress()).toBe(ofPhrase.addresses?.[1]);
    expect(await keychainAccessService.getItem(ofPhrase.keys?.[0] ?? '', { pin })).toBe(phrase);
  });

  test('are stored under the same names again after one of the two items was damaged', async () => {
    const ofKey = await logIn('tavro', secrets.key);
    const itemOfKey =
      Object.keys({ ...localStorage }).find((name) => name.includes(':item-')) ?? '';
    const ofPhrase = await logIn('tavro', phrase);
    localStorage.setItem(itemOfKey, 'rubbish');

    expect(await logIn('tavro', phrase)).toEqual(ofPhrase);
    expect(await logIn('tavro', secrets.key)).toEqual(ofKey);
  });
});
