/*
 * Takes the shared `appService` through starts and network switches, and checks which services,
 * accounts and networks result. A switch is made by saving a name and calling `initialize` again.
 * Storage and `appService` carry over from one test to the next, since only mocks are restored in
 * between. The first test needs storage without a saved name, so that the start falls back to
 * 'norvix'.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import * as families from '@/services/networks/chainFamilies';
import { Clevertap } from '@/services/reporting/push';
import { settings } from '@/settings/settings';
import { type ChainName, NETWORK_DICT, TEST_CHAINS } from '@/types/chains';
import { appService } from './appService';

const store = (chainName: string) => AsyncWrapperStorage.setItem('chainName', chainName);
const names = () => appService.networkDict.map(({ key }) => key);

afterEach(() => vi.restoreAllMocks());

const goTo = async (chainName: ChainName) => {
  await store(chainName);
  await appService.initialize();
};

test('each network has its own services, and none of them is kept for the next one', async () => {
  const services = () => {
    const { wallet, constants, authUtils, settingsManager, languageService } = appService;
    return [wallet, constants, authUtils, settingsManager, languageService];
  };
  // Only the push service stays the same on all networks.
  const push = new Clevertap(appService);
  const profileSetMultiValues = vi.fn();
  settings.reports.pushAccount = 'account';
  push.connect({ profileSetMultiValues, onPermissionAnswer: () => () => {} } as never);
  settings.reports.pushAccount = '';

  await appService.initialize();
  expect(appService.wallet.chainName).toBe('norvix');
  for (const { key, value } of NETWORK_DICT) {
    // `includes` compares objects by identity, so a reused service fails even if its values would
    // suit the next network.
    const before = services();
    await goTo(key);
    expect(services().filter((service) => before.includes(service))).toEqual([]);

    const { wallet, constants, authUtils } = appService;
    expect([wallet.chainName, constants.CURRENT_NET_DISPLAY_NAME]).toEqual([key, value]);
    const { isNorvixWallet: NORVIX, isTavroWallet: TAVRO, isEVMWallet: EVM } = wallet;
    // Exactly one flag may be true, and its label must equal the family: a Tavro wallet leaves
    // `[['TAVRO', true]]`.
    const active = Object.entries({ NORVIX, TAVRO, EVM }).filter(([, isActive]) => isActive);
    expect(active).toEqual([[constants.family, true]]);
    expect(wallet.family).toBe(constants.family);

    // `push` was created before the loop, so this passes only if it takes the property name from
    // the current constants at each call.
    push.setUserAccounts(['me']);
    const property = constants.CLEVERTAP_PROFILE_ACCOUNTS_KEY;
    expect(profileSetMultiValues).toHaveBeenLastCalledWith(property, ['me']);

    // The network's name goes into the key, so that no account is dropped as a duplicate of one
    // from an earlier round.
    const account = NORVIX
      ? { actor: `on.${key}`, keys: [`PUB_K1_${key}`] }
      : { actor: '', keys: [`0x${key}`] };
    authUtils.getSortedAuthsWithNewAuthAndUpdateSequence([account]);
    await authUtils.saveDataToAsyncStorage();
  }

  // Each Norvix network lists its own accounts. The other networks list all accounts.
  const listed = () =>
    appService.authUtils.authSequence.map(({ actor, keys }) => actor || keys?.[0]);
  await goTo('norvix');
  expect(listed()).toEqual(['on.norvix']);
  await goTo('norvix-test');
  expect(listed()).toEqual(['on.norvix-test']);
  // A Tavro or EVM wallet loads both Norvix lists besides its own list `evm`, hence one account
  // for each round of the loop.
  await goTo('sepolia');
  expect(listed()).toHaveLength(NETWORK_DICT.length);
});

test('offers test networks unless the user has turned them off', async () => {
  await appService.initialize();
  await appService.settingsManager.setIsTestNetworksEnabled(true);
  expect(names()).toHaveLength(NETWORK_DICT.length);
  await appService.settingsManager.setIsTestNetworksEnabled(false);
  const mainNetworks = ['norvix', 'tavro', 'tavrol2', 'ethereum', 'optimism'];
  expect(names()).toEqual(expect.arrayContaining(mainNetworks));
  expect(names().filter((name) => TEST_CHAINS.includes(name))).toEqual([]);
  await appService.settingsManager.setIsTestNetworksEnabled(true);
});

test('a saved network that this build cannot open is ignored at the start, and stays saved', async () => {
  // The mock declares all networks unavailable, yet 'norvix' still opens, because `initialize`
  // checks only the saved name.
  vi.spyOn(families, 'isUnavailableChain').mockReturnValue(true);
  await store('ethereum');
  await appService.initialize();
  expect([appService.chainName, appService.wallet.isNorvixWallet]).toEqual(['norvix', true]);
  expect(await AsyncWrapperStorage.getItem('chainName')).toBe('ethereum');
});

test('the start fails if the saved network does not exist', async () => {
  await store('Norvix');
  await expect(appService.initialize()).rejects.toThrow(
    'Error during wallet initialization, Norvix is not supported',
  );
  // Otherwise the unknown name would stay saved, and the next `initialize` would throw again.
  await AsyncWrapperStorage.removeItem('chainName');
  await appService.initialize();
});
