/*
 * Runs the loading of an account against the sandbox's nodes, with one of them giving a false
 * answer. The account must be selected before `getAuthChainInfo` is dispatched, which otherwise
 * returns false without a request.
 */
import { expect, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { hasOtherKeySelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { configureStore } from '../configureStore';
import { getAuthChainInfo } from './accountInfo';
import { setAccountCurrentAuthActionCreator as selectAccount } from './actions';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

test.each([false, true])(
  'one node cannot hide that somebody else can empty the account, while another is away: %s',
  async (isAway) => {
    vi.spyOn(debug, 'error').mockImplementation(() => {});
    await control.reset();
    await appService.initialize();
    const { store } = configureStore(await initRepositories());
    const key = seeds.dana.publicKey;
    store.dispatch(selectAccount({ actor: 'dana', permission: 'active', keys: [key] }));
    // The false answer: dana's own key alone reaches the threshold (weight 1 of 1), and no other
    // key or account is named. Believing it would make the selector return false.
    const required_auth = { threshold: 1, keys: [{ key, weight: 1 }], accounts: [], waits: [] };
    const permissions = [{ perm_name: 'active', parent: 'owner', required_auth }];
    const body = JSON.stringify({ account_name: 'dana', permissions });
    await control.fault('norvix/node1', { body, path: '/v1/chain/get_account' });
    // The delay lets the false answer arrive before this node's, so taking the first response
    // would fail the test.
    await control.fault('norvix/node2', { delay: 100 });
    if (isAway) await control.fault('norvix/node3', { status: 503 });

    await store.dispatch(getAuthChainInfo());
    expect(hasOtherKeySelector(store.getState())).toBe(true);
  },
);
