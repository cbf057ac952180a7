/*
 * Sends a log-in's update to a fake WalletConnect client on two networks, and checks which
 * accounts the sites receive and whether the client is started. On Norvix the operation returns
 * before it imports the WalletConnect module, so nothing is sent. On Ethereum the address comes
 * from the repositories, not from the current account "alice". The settings, the network and the
 * fake client must be in place before the dispatch.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import type { RepositorySet } from '@/types/repositories';
import { configureStore } from '../configureStore';
import { selectNetwork } from '../selectors/testState';
import { setAccountCurrentAuthActionCreator } from './actions';
import { ESessionUpdateType, updateWalletSessions } from './walletSessions';

test.each([
  ['norvix', [], 'NORVIX'],
  ['ethereum', ['eip155:1:0xnew'], 'EVM'],
] as const)(
  'after a log-in on %s, connected sites receive the accounts %j',
  async (network, received, family) => {
    await appService.initialize();
    selectNetwork(network);
    const eip155 = { chains: ['eip155:1'], accounts: ['eip155:1:0xold'], events: [] };
    const kit = {
      getActiveSessions: () => ({ topic: { namespaces: { eip155 } } }),
      updateSession: vi.fn(),
    };
    const start = vi.spyOn(web3wallet, 'initialize').mockResolvedValue();
    web3wallet.instance = kit as never;
    onTestFinished(() => {
      web3wallet.instance = undefined;
      start.mockRestore();
    });
    const address = { getAddress: () => '0xnew' };
    const { store } = configureStore({ family, address } as unknown as RepositorySet);
    store.dispatch(setAccountCurrentAuthActionCreator({ actor: 'alice' }));

    await store.dispatch(updateWalletSessions(ESessionUpdateType.All));
    // The operation does not await its dynamic import, so its promise resolves before the sites
    // are told. Without this wait the mock could still be without calls.
    await vi.dynamicImportSettled();
    // The accounts of all calls are joined, so a call that sent the old account, or the new one
    // twice, would fail the test.
    const accounts = kit.updateSession.mock.calls.flatMap(
      ([{ namespaces }]) => namespaces.eip155.accounts,
    );
    expect(accounts).toEqual(received);
    // The client is started only if it is needed: a start downloads it and connects it to its relay.
    expect(start.mock.calls.length > 0).toBe(received.length > 0);
  },
);
