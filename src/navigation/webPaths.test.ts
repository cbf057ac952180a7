/*
 * Checks how URLs and navigation states are turned into each other, and which page a visit starts
 * on. The first table runs both directions for a path, the second shows what is left of a state
 * when the visit begins at a page that needs params, and a further test covers the query string.
 * The last table calls `webInitialRoute` with a path and the stored facts about the visitor.
 */
import { findFocusedRoute, getStateFromPath } from '@react-navigation/native';
import { expect, test } from 'vitest';
import { enteredKeyRecord } from '@/services/web/enteredKey';
import { EScreens } from '@/types/screens';
import { webInitialRoute } from './webInitialRoute';
import { linking } from './webPaths';

const { Main, MainTab, Wallet, Settings, ImportAccount, NewAccount, Devices } = EScreens;

const stateOf = (path: string) => linking.getStateFromPath?.(path, linking.config);

/** Returns the route names from the outermost navigator to the page itself. */
function routeNamesOf(outermost: ReturnType<typeof stateOf>): string[] {
  const names: string[] = [];
  // Follows the last route of each state, which is the one on top when a state has no index. For
  // "/auth" this yields Main, then AuthTransaction, and ends there because that route has no
  // nested state.
  for (let state = outermost; state; state = state.routes.at(-1)?.state) {
    names.push(state.routes.at(-1)?.name ?? '');
  }
  return names;
}

test.each([
  ['/', [Main, MainTab, Wallet, EScreens.WalletMain]],
  ['/tokens', [Main, MainTab, Wallet, EScreens.Tokens]],
  ['/assets/send/amount', [Main, MainTab, Wallet, EScreens.SendAsset, EScreens.SelectAmount]],
  ['/markets', [Main, MainTab, EScreens.Markets, EScreens.MarketsList]],
  ['/settings', [Main, MainTab, Settings, EScreens.SettingsMain]],
  [
    '/settings/backup/phrase',
    [Main, MainTab, Settings, EScreens.BackupWallet, EScreens.EnterBackupPhrase],
  ],
  ['/devices', [Main, MainTab, Devices, Devices]],
  ['/auth', [Main, EScreens.AuthTransaction]],
  ['/signup/phrase', [NewAccount, EScreens.RecoveryPhrase]],
  ['/login', [ImportAccount, EScreens.WelcomeBack]],
  ['/accessDenied', [EScreens.AccessDenied]],
])('%s opens its page, and that page keeps this URL when it has params', (path, routeNames) => {
  // The library's own parser is called here, not `stateOf`, because `linking` would drop pages
  // that need params.
  expect(routeNamesOf(getStateFromPath(path, linking.config))).toEqual(routeNames);
  // Built from the innermost page outwards, since each route holds the next one as its state.
  // Every level gets a param, which the library would otherwise append to the URL as
  // "?pin=123456".
  const state = routeNames.reduceRight<object | undefined>(
    (inner, name) => ({ routes: [{ name, state: inner, params: { pin: '123456' } }] }),
    undefined,
  );
  expect(linking.getPathFromState?.(state as never, linking.config)).toBe(path);
});

test.each([
  ['/tokens', [Main, MainTab, Wallet]],
  ['/assets/send/confirmation', [Main, MainTab, Wallet]],
  ['/settings/backup/revealed', [Main, MainTab, Settings, EScreens.BackupWallet]],
  ['/signup/verifyPhrase', [NewAccount]],
  ['/settings/contactUs', [Main, MainTab, Settings, EScreens.ContactUs]],
])('a visit that begins at %s opens no page that needs params', (path, routeNames) => {
  // The navigators around the dropped page remain, so "/tokens" still leads into Wallet, which is
  // then free to show its own first page.
  expect(routeNamesOf(stateOf(path))).toEqual(routeNames);
});

test('a URL cannot pass params to a page', () => {
  const state = stateOf('/settings?symbol=NVX&onEnterSuccess=alert');
  // An undefined state fails here too, so the next check cannot pass merely because nothing was
  // parsed.
  expect(state && findFocusedRoute(state)).toMatchObject({ name: EScreens.SettingsMain });
  expect(JSON.stringify(state)).not.toMatch(/NVX|alert/);
});

type Visit = Parameters<typeof webInitialRoute>[0];

const account = { actor: 'alice' };
const withKey = { ...account, selectedWaKey: enteredKeyRecord('PUB_K1_1') };

// If the result is empty, the URL decides.
test.each<[string, string, Partial<Visit>, ReturnType<typeof webInitialRoute>]>([
  ['a first visit', '/', {}, { initialRoute: 'GetStarted' }],
  ['a later visit', '/markets', { isGettingStartedShown: true }, { initialRoute: 'Start' }],
  ['a visitor who logs in', '/login', {}, { initialRoute: 'ImportAccount' }],
  ['a visitor who signs up', '/signup/phrase', {}, { initialRoute: 'NewAccount' }],
  [
    'an account without a key',
    '/settings',
    { auth: account },
    { initialRoute: 'Main', initialTab: 'Devices' },
  ],
  ['an account with a key', '/tokens', { auth: withKey }, { initialRoute: 'Main' }],
  ['an account with a key, after a reload of the settings', '/settings', { auth: withKey }, {}],
  [
    'an account after a switch of the network',
    '/settings',
    { auth: withKey, options: { actor: 'alice' } },
    { initialRoute: 'Main' },
  ],
])('the web build starts on the right page for %s', (_who, path, visit, firstPage) => {
  // Each row names only what differs from a first visit with no account.
  const defaults = { path, options: {}, isGettingStartedShown: false };
  expect(webInitialRoute({ ...defaults, ...visit })).toEqual(firstPage);
});
