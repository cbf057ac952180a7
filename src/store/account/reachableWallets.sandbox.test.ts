/*
 * Plays random but repeatable sequences of user actions against the sandbox, and then checks that
 * no wallet was lost. `runRandomActions` collects each secret that has opened a Tavro or EVM
 * wallet. After each run the app starts anew on both kinds of network and builds its list from the
 * stored keys, and each collected secret must be found through that list. The actions share one
 * `store` variable, which `start` replaces, so they must run one after another.
 */
import { expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { allAuthsSelector, currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { isMnemonicPhrase, Mnemonic } from '@/services/keys/mnemonic';
import { walletAddressesOf } from '@/services/keys/publicAddresses';
import { settings } from '@/settings/settings';
import type { AuthRecord } from '@/types/accounts';
import type { ChainName } from '@/types/chains';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import { EStoreKeys } from '@/types/storeKeys';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { type AppStore, configureStore } from '../configureStore';
import type { StoreOperation } from '../state';
import { loadAccountsByKeysList } from './accountsOfStoredKeys';
import { getAccountsForPbKey, openSecret } from './accountsOfTypedKey';
import {
  addAccountAuthsActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
} from './actions';
import { logout } from './logout';
import { registerAccount } from './register';
import { storeSecret } from './storeSecret';

vi.setConfig({ testTimeout: 240_000 });
const control = new SandboxControl(new URL(settings.explorerApi).origin);
const { alice, carol, dana, danasOwner } = seeds;
const { Default, Backup } = ENVXTavroKeyDerivation;

const RUNS = 8;
const ACTIONS_PER_RUN = 50;

/** Returns a function that returns random numbers from 0 up to 1. The same seed gives the same numbers. */
function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    // The product stays below 2^47, so it is exact in a JavaScript number. The modulus is prime,
    // so the state never becomes 0 unless the seed is 0 or a multiple of it. Seed 7919 gives
    // 382258049 first, which is returned as about 0.178.
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

const networks: ChainName[] = ['norvix', 'norvix-test', 'tavro', 'ethereum'];
/**
 * The phrase and the private key of alice and dana are separate entries, and `isSame` never treats
 * a phrase and a private key as equal. If both forms have opened a wallet, both must still be
 * found.
 */
const secrets = [
  ...[alice, carol, dana, danasOwner].map(({ phrase }) => phrase),
  ...[alice, dana].map(({ privateKey }) => privateKey),
  tavroSeeds.tara.secret,
  tavroSeeds.theo.secret,
];

/** Tells whether two secrets open the same wallet. They may be one private key in two formats. */
const isSame = (stored: string | undefined, secret: string): boolean =>
  stored !== undefined &&
  isMnemonicPhrase(stored) === isMnemonicPhrase(secret) &&
  walletAddressesOf(stored)[0] === walletAddressesOf(secret)[0];

/** Runs random actions of a user. Returns the secrets that have opened a Tavro or EVM wallet. */
async function runRandomActions(random: () => number, count: number): Promise<Set<string>> {
  // Draws one number per call: 0.178 with the eight secrets gives index 1, the phrase of carol. An
  // empty list gives undefined in spite of the cast, so a caller whose list can be empty must
  // check the result.
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  const opened = new Set<string>();
  let store: AppStore;
  // Acts like a restart of the app: the store is new, while the stored keys and lists stay. The
  // repositories are needed to create the store, so they can receive it only afterwards.
  const start = async (network: ChainName) => {
    await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
    await appService.initialize();
    const repositories = await initRepositories();
    ({ store } = configureStore(repositories));
    repositories.setStoreToAllRepositories(store);
  };
  // Norvix is left out because its network lists accounts rather than keys, so a secret without an
  // account there would rightly be missing.
  const recordOpened = (secret?: string) => {
    if (secret && !appService.wallet.isNorvixWallet) opened.add(secret);
  };
  const open = async (user: AuthRecord, path?: ENVXTavroKeyDerivation) => {
    const operation: StoreOperation<Promise<AuthRecord>> = (_dispatch, _state, { repositories }) =>
      repositories.initWalletWithSelectedUser({ user, path });
    store.dispatch(selectAccount(await store.dispatch(operation)));
    // The secret is stored under the account's first public key. If none is found, nothing is
    // recorded.
    recordOpened(await keychainAccessService.getItem(user.keys?.[0] ?? ''));
  };

  const actions = {
    switchNetwork: () => start(pick(networks)),
    async logIn() {
      const secret = pick(secrets);
      const typed = await store.dispatch(openSecret(secret));
      const found = await store.dispatch(getAccountsForPbKey(typed.publicKey));
      // A key without any account on this network opens nothing, so the secret is not recorded
      // either.
      if (found.length === 0) return;
      const auths = await storeSecret(typed, found);
      store.dispatch(addAccountAuthsActionCreator(auths));
      store.dispatch(selectAccount(pick(auths)));
      recordOpened(secret);
    },
    async signUp() {
      const phrase = new Mnemonic({ numWords: 12 }).phrase;
      const { publicKey } = new Mnemonic({ phrase }).keyPairAtIndex(0);
      // The phrase is stored before the registration and stays stored if that fails, but it counts
      // as opened only after a success.
      await keychainAccessService.setItem(publicKey, phrase);
      const name = pick(['tina', 'timo']);
      const user = { chainAccount: name, name, email: 'tina@mail.example' };
      const data = { ...user, ownerPublicKey: publicKey, activePublicKey: publicKey };
      // Without a code the sign-up fails, but the service sends a code by e-mail. With the code it fails only
      // if an earlier sign-up has taken the name.
      await store.dispatch(registerAccount(data)).catch(() => {});
      const code = (await control.run<{ code: string }[]>('identity.mails')).at(-1)?.code;
      // The second callback ignores only a failed registration. An error in `recordOpened` would
      // still fail the test.
      await store.dispatch(registerAccount({ ...data, verificationCode: code })).then(
        () => recordOpened(phrase),
        () => {},
      );
    },
    async switchAccount() {
      const auth = pick(allAuthsSelector(store.getState()) ?? []);
      // After a log-out or a damaged list there may be no account to pick.
      if (auth) await open(auth);
    },
    async switchDerivationPath() {
      const auth = currentAuthSelector(store.getState());
      if (auth && appService.wallet.isTavroWallet) await open(auth, pick([Default, Backup]));
    },
    reloadAccounts: async () =>
      store.dispatch(loadAccountsByKeysList(await keychainAccessService.getAllKeys(), true)),
    async replaceKeysOfAccountOnAnotherDevice() {
      const account = pick(['alice', 'dana', 'tina']);
      const key = pick([carol, seeds.bruno]);
      const keys = [{ key: key.publicKey, weight: 1 }];
      const auth = { threshold: 1, keys, accounts: [], waits: [] };
      for (const [permission, parent] of [
        ['active', 'owner'],
        ['owner', ''],
      ]) {
        const change = { account, permission, parent, auth };
        // The account may not exist yet, as with tina before a sign-up, so a failed change is
        // ignored and the run goes on.
        await control
          .run('norvix.execute', 'norvix', 'eosio', 'updateauth', change, account)
          .catch(() => {});
      }
    },
    // Overwrites both saved EVM lists with unreadable text and restarts on the same network. From
    // then on the wallets must be found again through the stored keys.
    async restartWithDamagedLists() {
      for (const item of [EStoreKeys.AuthEVMAccounts, EStoreKeys.AuthSequenceEVM]) {
        await AsyncWrapperStorage.setItem(item, 'damaged');
      }
      await start(appService.chainName);
    },
    logOut: () => store.dispatch(logout()),
  };

  await start('ethereum');
  await actions.logIn();
  // Each action is awaited, so the random numbers are drawn in a fixed order and a failing run can
  // be repeated from its number. The function is called without its object, so an action must not
  // use `this`.
  for (let i = 0; i < count; i++) await pick(Object.values(actions))();
  return opened;
}

test('after any sequence of actions, each secret that has opened a wallet is still listed', async () => {
  let openedCount = 0;
  for (let run = 1; run <= RUNS; run++) {
    await control.reset();
    localStorage.clear();
    previewPhone?.configure({ answer: 'yes' });
    const opened = await runRandomActions(randomNumbers(run * 7_919), ACTIONS_PER_RUN);
    openedCount += opened.size;
    // The secrets are not separated by network: one that was opened only on Tavro must be listed
    // on Ethereum too, and the other way round.
    for (const network of ['tavro', 'ethereum'] as const) {
      await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
      await appService.initialize();
      const { store } = configureStore(await initRepositories());
      await store.dispatch(loadAccountsByKeysList(await keychainAccessService.getAllKeys()));
      const names = allAuthsSelector(store.getState())?.map(({ keys }) => keys?.[0] ?? '') ?? [];
      const stored = await Promise.all(names.map((name) => keychainAccessService.getItem(name)));
      // Compares wallets rather than strings, since a private key may have been stored in another
      // format than the typed one.
      const lost = [...opened].filter((secret) => !stored.some((item) => isSame(item, secret)));
      expect(lost, `in run ${run}, on ${network}`).toEqual([]);
    }
  }
  // Guards against a test that passes because hardly anything was opened: the eight runs together
  // need more than 16 secrets.
  expect(openedCount).toBeGreaterThan(2 * RUNS);
});
