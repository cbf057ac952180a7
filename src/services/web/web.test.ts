/*
 * Checks how the browser build picks its network, keeps its accounts, signs through another wallet
 * and answers the page that opened it. The services are singletons, so their state outlives a
 * test: the hooks clear the current account, the sign-in kit and the stubs, while tests of the
 * account list load it anew with `initialize()`. There `appService` has to be initialized first,
 * because its chain name decides which stored list is read. The service does not await its saves,
 * so stored lists are polled with `vi.waitFor`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import * as platform from '@/platform/target';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import type { WaKeyRecord } from '@/types/accounts';
import { enteredKeyRecord } from './enteredKey';
import { detectLoginRequest, takeLoginRequest, tellOpener } from './loginWindow';
import { norvixWebConstants } from './norvixWebConstants';
import { tolvaneAccountsService } from './tolvaneAccountsService';
import { connectSignInKit, webWalletLink } from './webWalletLink';

/**
 * A missing item yields null instead of a parse error, so `toBeNull` can prove a removal.
 */
const saved = async (item: string) =>
  JSON.parse((await AsyncWrapperStorage.getItem(item)) ?? 'null');

beforeEach(() => tolvaneAccountsService.setCurrentAuth(undefined));
afterEach(() => {
  connectSignInKit(undefined);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // Must follow the removal of the stubs: the constants depend on `location` and would otherwise
  // keep the network of the tested page.
  norvixWebConstants.initialize();
});

// A saved Norvix chain name wins over the host name. With 'tavro' saved, the page runs on
// 'norvix', just as with nothing saved. 'testnets.example' counts as mainnet although it begins
// with the letters of 'testnet'.
test.each([
  ['wallet.example', null, 'norvix'],
  ['testnet.wallet.example', null, 'norvix-test'],
  ['my.dev.example', null, 'norvix-test'],
  ['testnets.example', null, 'norvix'],
  ['testnet.wallet.example', 'norvix', 'norvix'],
  ['wallet.example', 'norvix-test', 'norvix-test'],
  ['wallet.example', 'tavro', 'norvix'],
] as const)('a page on %s, with %s saved, runs on %s', (hostname, stored, chain) => {
  vi.stubGlobal('location', { hostname });
  if (stored) localStorage.setItem('chainName', stored);
  norvixWebConstants.initialize();
  expect([norvixWebConstants.CHAIN, norvixWebConstants.isMainnet()]).toEqual([
    chain,
    chain === 'norvix',
  ]);
  expect(norvixWebConstants.CHAIN_ID).toBe(settings.norvix[chain].chainId);
  expect(norvixWebConstants.ENDPOINTS).toEqual(settings.norvix[chain].nodes.slice(0, 2));
});

test('the browser build starts on the network of its page', async () => {
  vi.spyOn(platform, 'target', 'get').mockReturnValue('web');
  vi.stubGlobal('location', { hostname: 'testnet.wallet.example' });
  norvixWebConstants.initialize();
  await appService.initialize();
  expect(appService.wallet.chainName).toBe('norvix-test');
});

const device: WaKeyRecord = { ...enteredKeyRecord('PUB_WA_device'), key_name: 'Laptop' };
const typed = enteredKeyRecord('PUB_K1_typed');
const alice = { actor: 'alice', permission: 'active', name: 'Alice', waKeys: [device] };

test('each network has its own list of accounts, in which changes of the current account are saved', async () => {
  await AsyncWrapperStorage.setItem('chainName', 'norvix-test');
  await appService.initialize();
  await tolvaneAccountsService.initialize();
  tolvaneAccountsService.addAccount(alice);
  // This record has no `waKeys`, so `addAccount` carries the known passkey over, and the name and
  // permission stay because the new fields are spread over the known ones.
  tolvaneAccountsService.addAccount({ actor: 'alice', avatar: 'image' });
  tolvaneAccountsService.setAuth(alice);
  // Must leave alice current. If it cleared her as `setCurrentAuth(undefined)` does, the two calls
  // below would return without any effect.
  tolvaneAccountsService.setAuth(undefined);
  // Empty fields don't replace what is known.
  tolvaneAccountsService.updateAccount({ name: '', waKeys: [] });
  tolvaneAccountsService.setSelectedWaKey(device);

  const expected = [{ ...alice, avatar: 'image', selectedWaKey: device }];
  expect(tolvaneAccountsService.getList()).toEqual(expected);
  await vi.waitFor(async () => expect(await saved('tolvaneAccountsTestnet')).toEqual(expected));
  // Written only by `setSelectedWaKey`: until then the current account had no selected key, and
  // `setCurrentAuth` skips the storage without one.
  expect(await saved('norvix-storage-user-auth')).toEqual({ actor: 'alice', permission: 'active' });

  await AsyncWrapperStorage.removeItem('chainName');
  await appService.initialize();
  await tolvaneAccountsService.initialize();
  expect(tolvaneAccountsService.getList()).toEqual([]);
});

test('an account is listed as soon as it has a selected key, and a typed key is not saved', async () => {
  await appService.initialize();
  await tolvaneAccountsService.initialize();
  // Has no effect, since no account is current. Then bob's name is merged into the current account
  // only, because he has no selected key yet.
  tolvaneAccountsService.updateAccount(alice);
  tolvaneAccountsService.setCurrentAuth({ actor: 'bob' });
  tolvaneAccountsService.updateAccount({ name: 'Bob' });
  expect(tolvaneAccountsService.getList()).toEqual([]);

  tolvaneAccountsService.updateAccount({
    waKeys: [typed, device],
    selectedWaKey: typed,
    permission: 'active',
  });
  // In memory the typed key stays selected, so that it can be used in this run. The saved record
  // below has lost both the selection and the key, but keeps the passkey.
  expect(tolvaneAccountsService.findAccount({ actor: 'bob' })?.selectedWaKey).toBe(typed);
  const bob = { actor: 'bob', name: 'Bob', permission: 'active', waKeys: [device] };
  await vi.waitFor(async () => expect(await saved('tolvaneAccounts')).toEqual([bob]));
});

test('a selected passkey does not stay selected with the permission of another key', async () => {
  await appService.initialize();
  await tolvaneAccountsService.initialize();
  tolvaneAccountsService.addAccount({ ...alice, selectedWaKey: device });
  // `addAccount` sets `selectedWaKey` even when it is undefined, which overwrites the known
  // selection. `toEqual` treats the undefined field as absent.
  tolvaneAccountsService.addAccount({ actor: 'alice', permission: 'owner' });
  const account = tolvaneAccountsService.findAccount(alice);
  expect(account).toEqual({ ...alice, permission: 'owner' });
});

test('the selected passkey is still listed when a key is typed later', async () => {
  await appService.initialize();
  await tolvaneAccountsService.initialize();
  tolvaneAccountsService.addAccount(alice);
  const typedAccount = { actor: 'alice', permission: 'owner', waKeys: [typed] };
  tolvaneAccountsService.setCurrentAuth(typedAccount);
  tolvaneAccountsService.addAccount(typedAccount);
  // The current account lists only the typed key here. `updateAccount` therefore takes `waKeys`
  // from the stored record, or the passkey would be gone before the last `addAccount` could keep
  // it.
  tolvaneAccountsService.setSelectedWaKey(device);
  tolvaneAccountsService.addAccount(typedAccount);
  expect(tolvaneAccountsService.findAccount(alice)?.waKeys).toEqual([typed, device]);
});

test('an account that another tab has added stays in the saved list', async () => {
  await appService.initialize();
  await tolvaneAccountsService.initialize();
  tolvaneAccountsService.addAccount(alice);
  // The first save must be finished before the storage is changed by hand, or it could overwrite
  // wilma.
  await vi.waitFor(async () => expect(await saved('tolvaneAccounts')).toEqual([alice]));
  const wilma = { actor: 'wilma', waKeys: [device] };
  // Plays the other tab: the list in memory knows nothing of wilma. The next save reads her from
  // the storage and appends her, while alice is taken from memory with her new name.
  await AsyncWrapperStorage.setItem('tolvaneAccounts', JSON.stringify([alice, wilma]));
  tolvaneAccountsService.addAccount({ ...alice, name: 'Al' });
  const both = [{ ...alice, name: 'Al' }, wilma];
  await vi.waitFor(async () => expect(await saved('tolvaneAccounts')).toEqual(both));
});

test('without a sign-in kit there is no session with another wallet', async () => {
  // Without a kit `createLink` gets no result and leaves the session undefined, so the error comes
  // from `currentSession`.
  await expect(webWalletLink.login({ enabledWalletTypes: ['anchor'] })).rejects.toThrow(
    /^No Session$/,
  );
  await expect(webWalletLink.transact([], true, 'anchor')).rejects.toThrow(/^No Session$/);
});

test('a session with another wallet signs until the user logs out, and its key is not logged', async () => {
  const log = vi.spyOn(debug, 'log');
  const session = {
    auth: { actor: 'alice', permission: 'active' },
    link: { walletType: 'anchor', requestKey: 'PVT_K1_secret' },
    transact: vi.fn().mockResolvedValue('sent'),
  };
  // The rejection shows that `logout` finishes its local work even if the other wallet cannot be
  // reached.
  const link = { removeSession: vi.fn().mockRejectedValue(new Error('offline')) };
  const connect = vi.fn().mockResolvedValue({ link, session });
  connectSignInKit(connect);

  await webWalletLink.login({ enabledWalletTypes: ['anchor'] });
  expect(connect.mock.calls[0]?.[0]).toMatchObject({
    linkOptions: { restoreSession: false, chainId: norvixWebConstants.CHAIN_ID },
    selectorOptions: { enabledWalletTypes: ['anchor'] },
  });
  expect(JSON.stringify(log.mock.calls)).not.toContain('PVT_');
  expect(await webWalletLink.transact(['action'], true, 'anchor')).toBe('sent');
  expect(session.transact).toHaveBeenCalledWith(
    { transaction: { actions: ['action'] } },
    { broadcast: true },
  );
  // `transact` reuses the session of the log-in. Only a missing session makes `reconnect` call the
  // kit.
  expect(connect).toHaveBeenCalledOnce();

  // Gives `logout` something to remove, since the log-in through the kit does not write this item.
  await AsyncWrapperStorage.setItem('norvix-storage-user-auth', '{}');
  await webWalletLink.logout();
  expect(await saved('norvix-storage-user-auth')).toBeNull();
  await webWalletLink.reconnect('anchor');
  // A wallet type is passed only by `reconnect`, and it is what asks the kit to restore a session
  // instead of offering a choice.
  expect(connect.mock.calls[1]?.[0].linkOptions.restoreSession).toBe(true);
  // The hooks reset the kit but not the session, which would otherwise remain in the singleton.
  await webWalletLink.logout();
});

test.each([
  ['https://bakery.example/shop', 'https://bakery.example'],
  // The browser does not reveal the page, and the sheet names no site.
  ['', '*'],
])(
  'after a log-in for the page %j, only a page of the origin %s learns who it was',
  (url, origin) => {
    const opener = { postMessage: vi.fn() };
    vi.spyOn(platform, 'target', 'get').mockReturnValue('web');
    vi.stubGlobal('opener', opener);
    vi.stubGlobal('location', { pathname: '/login' });
    vi.stubGlobal('document', { referrer: url });
    detectLoginRequest();
    expect(takeLoginRequest()).toEqual({ kind: 'webLogin', url });
    tellOpener({ type: 'close' });
    // The second argument limits which origin may receive the message. The path '/shop' is not
    // part of it, and an empty referrer leaves no origin to name.
    expect(opener.postMessage).toHaveBeenCalledExactlyOnceWith('{"type":"close"}', origin);
  },
);
