/*
 * Renders the receive screen with a store built on stubbed repositories, and checks which address
 * appears, which warnings stand beside it and what text is shared. Each test selects the network
 * before it creates the store, and dispatches the account and the active asset before it renders.
 * Coins of the bridge go through `openDeposits`, after which a test still has to click a chain to
 * request the address.
 */
import { initializeCoins } from '@libs/bridge/coins';
import type { ApiClass } from '@libs/chain-api/apiClass';
import type { ChainAccount } from '@libs/chain-api/nodeClient';
import { RpcError } from '@libs/chain-api/rpcError';
import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import * as platform from '@/platform/links/share';
import { appService } from '@/services/appService';
import {
  setAccountChainActionCreator,
  setAccountCurrentAuthActionCreator,
} from '@/store/account/actions';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { setEnabledCoinsActionCreator } from '@/store/enabledCoins/actions';
import { selectNetwork } from '@/store/selectors/testState';
import type { ChainName } from '@/types/chains';
import type { RepositorySet } from '@/types/repositories';
import { ReceiveScreen } from './ReceiveScreen';

/**
 * Each chain has an address of its own, so a screen that asks for the wrong chain fails the
 * comparison.
 */
const addresses: Record<string, string> = { X: 'X-tavro1x', P: 'P-tavro1p', C: '0xc0' };
const tavro = {
  family: 'TAVRO',
  address: { getAddressesByChainName: (chain = '') => addresses[chain] },
};
/**
 * The permission test signs in with the first key only. The second one is a key that the user does
 * not hold.
 */
const own = 'PUB_K1_own';
const stranger = 'PUB_K1_stranger';
const evm = { family: 'EVM', address: { getAddress: () => '0xe0' } };

// A row holds the network, the repositories, the chain of the asset, the chain name on the screen,
// the expected address and, for Tavro, a part of the description. `%#` adds the index of the row
// to the title, which tells the three Tavro rows apart.
test.each<
  [
    ChainName,
    object,
    chain: string | undefined,
    name: string,
    address: string,
    description?: RegExp,
  ]
>([
  ['norvix-test', { family: 'NORVIX' }, undefined, 'NVX Network Testnet', 'alice'],
  ['tavro', tavro, 'X', 'X-Chain', 'X-tavro1x', /will change after every deposit/],
  ['tavro', tavro, 'P', 'P-Chain', 'P-tavro1p', /staking rewards/],
  ['tavro', tavro, 'C', 'C-Chain', '0xc0', /ethereum virtual machine/],
  ['sepolia', evm, 'sepolia', 'Sepolia ETH', '0xe0'],
])("on %s, the address on the asset's chain is shown and shared (%#)", async (...row) => {
  const [network, repositories, chain, name, address, description] = row;
  selectNetwork(network);
  // Replaces the share function of the platform, so that no dialog opens and the message can be
  // inspected.
  const share = vi.spyOn(platform, 'share').mockResolvedValue(true);
  const { store } = configureStore(repositories as RepositorySet);
  store.dispatch(setAccountCurrentAuthActionCreator({ actor: 'alice' }));
  // One symbol serves all the rows, as the expected address depends on the network and the chain.
  store.dispatch(setActiveAssetActionCreator({ symbol: 'ANY', chain }));
  const { wrapper } = screenForTests();
  const { container, unmount } = render(
    <Provider store={store}>
      <ReceiveScreen />
    </Provider>,
    { wrapper },
  );

  expect(screen.getByText(name)).toBeTruthy();
  expect(screen.getByTestId('ReceiveAsset_AddressText').textContent).toBe(address);
  if (description) expect(container.textContent).toMatch(description);
  // Exchanges accept an address of the same format for other networks, too.
  const warning = screen.queryByTestId('notification-message')?.textContent ?? '';
  // One assertion covers both directions. On Sepolia, the banner must contain "Only for the
  // Sepolia ETH network."; on the Norvix test network that text must be absent, and a missing
  // banner counts as an empty text.
  expect(warning.includes(`Only for the ${name} network.`)).toBe(network !== 'norvix-test');
  fireEvent.click(screen.getByText('Share address'));
  // The click returns nothing that could be awaited, so the expectation is repeated until the call
  // has been made.
  await vi.waitFor(() =>
    expect(share).toHaveBeenCalledWith({ message: `Address (${name}):\n${address}` }),
  );
  // Removes the screen, so that the queries of the next row cannot match the texts of this one.
  unmount();
  share.mockRestore();
});

// The second column says whether the warning is expected. A foreign key counts under either
// permission, even if the own key stands next to it.
test.each([
  ['only the own key', false, { owner: [own], active: [own] }],
  ['a stranger as its owner', true, { owner: [stranger], active: [own] }],
  ['the own key and that of a stranger', true, { owner: [own], active: [own, stranger] }],
])('whoever receives on an account with %s is warned: %s', (_, isWarned, keysByPermission) => {
  selectNetwork('norvix');
  const { store } = configureStore({ family: 'NORVIX' } as RepositorySet);
  // Turns a row into permissions as the chain describes them. With a weight of 1 and a threshold
  // of 1, each listed key can sign alone, so a single foreign key is enough to move funds.
  const permissions = Object.entries(keysByPermission).map(([perm_name, list]) => {
    const keys = list.map((key) => ({ key, weight: 1 }));
    const required_auth = { threshold: 1, keys, accounts: [], waits: [] };
    return { perm_name, parent: '', required_auth };
  });
  store.dispatch(setAccountCurrentAuthActionCreator({ actor: 'alice', keys: [own] }));
  store.dispatch(setAccountChainActionCreator({ account_name: 'alice', permissions }));
  store.dispatch(setActiveAssetActionCreator({ symbol: 'NVX' }));
  const { wrapper } = screenForTests();
  const { unmount } = render(
    <Provider store={store}>
      <ReceiveScreen />
    </Provider>,
    { wrapper },
  );
  // `queryByText` returns null where `getByText` would throw, which the row without a warning
  // needs.
  expect(screen.queryByText(/Another key can also sign/) !== null).toBe(isWarned);
  unmount();
});

/** Opens the page of a coin that arrives over the bridge. */
async function openDeposits(
  getAddressesByAccountName: () => Promise<unknown>,
  chainAccount?: ChainAccount,
) {
  selectNetwork('norvix');
  await appService.wallet.initialize({} as ApiClass);
  // The feature is reported as the string 'TRUE', not as a boolean. The hook requests an address
  // only after the KYC check of the bridge has passed.
  const account = { getKYCAvailableFeatures: async () => ({ bridge: 'TRUE' }) };
  const { store } = configureStore({
    family: 'NORVIX',
    account,
    address: { getAddressesByAccountName },
  } as unknown as RepositorySet);
  store.dispatch(setAccountCurrentAuthActionCreator({ actor: 'alice' }));
  if (chainAccount) store.dispatch(setAccountChainActionCreator(chainAccount));
  store.dispatch(setEnabledCoinsActionCreator(initializeCoins('norvix').allCoins));
  // The token is called `XUSDC` here, but the shared message below names `USDC`, the symbol that
  // the wallet of the chosen segment carries.
  store.dispatch(setActiveAssetActionCreator({ symbol: 'XUSDC', contract: 'xtokens' }));
  const { wrapper } = screenForTests();
  return render(
    <Provider store={store}>
      <ReceiveScreen />
    </Provider>,
    { wrapper },
  );
}

// `reasonOf` replaces an `RpcError` with an empty one, so the text of the service gives way to
// "Network error". A plain `Error` keeps its message.
test.each([
  ['a service', new RpcError({ error: 'Locked. Enter your phrase at …' }), /: Network error/],
  ['the app', new Error('The bridge returned no address'), /: The bridge returned no address/],
])(
  'without a deposit address, the reason is shown only if it comes from the app: %s',
  async (...row) => {
    const [, error, shown] = row;
    const { unmount } = await openDeposits(() => Promise.reject(error));
    fireEvent.click(screen.getByText('Stellar'));
    // The failure arrives only after the KYC check and the rejected request, so `findByText` waits
    // for it.
    expect(
      (await screen.findByText(/^Could not generate address for Stellar/)).textContent,
    ).toMatch(shown);
    unmount();
  },
);

test('the deposit address of an account that somebody else can empty has the warning, too', async () => {
  // With no permissions listed there is no foreign key to find, so the warning has to come from
  // `isDisputed`.
  const chainAccount = { account_name: 'alice', permissions: [], isDisputed: true };
  const { unmount } = await openDeposits(
    async () => [{ chain: 'Ethereum', address: '0xa1' }],
    chainAccount,
  );
  fireEvent.click(screen.getByText('Ethereum'));
  // While the address is loading, the screen shows a spinner instead of the warnings, so this wait
  // has to come before the next check.
  await screen.findByText('0xa1');
  expect(screen.getByText(/Another key can also sign/)).toBeTruthy();
  unmount();
});

test('a shared deposit address names its coin and its network', async () => {
  const share = vi.spyOn(platform, 'share').mockResolvedValue(true);
  await openDeposits(async () => [{ chain: 'Ethereum', address: '0xa1' }]);
  fireEvent.click(screen.getByText('Ethereum'));
  await screen.findByText('0xa1');
  // This button is not rendered until loading has ended, so the address must have appeared first.
  fireEvent.click(screen.getByText('Share address'));
  await vi.waitFor(() =>
    expect(share).toHaveBeenCalledWith({ message: 'Address (USDC, Ethereum):\n0xa1' }),
  );
});
