import { afterEach, expect, test, vi } from 'vitest';
import { NETWORK_DICT } from '@/types/chains';
import { appService } from './appService';
import { AsyncWrapperStorage } from './asyncWrapperStorage';

const store = (chainName: string) => AsyncWrapperStorage.setItem('chainName', chainName);
const names = () => appService.networkDict.map(({ key }) => key);

afterEach(() => vi.restoreAllMocks());

test('starts on the main network, and every switch renews all services', async () => {
  await appService.initialize();
  const { wallet, constants, authUtils, settingsManager, languageService } = appService;
  expect([wallet.chainName, constants.CURRENT_NET_DISPLAY_NAME]).toEqual(['norvix', 'NVX Network']);

  await store('norvix-test');
  await appService.initialize();
  expect(appService.constants.CURRENT_NET_DISPLAY_NAME).toBe('NVX Network Testnet');
  expect(appService.wallet).not.toBe(wallet);
  expect(appService.authUtils).not.toBe(authUtils);
  expect(appService.settingsManager).not.toBe(settingsManager);
  expect(appService.languageService).not.toBe(languageService);
});

test('offers the networks whose wallets can be opened, test networks only when they are wanted', async () => {
  await appService.initialize();
  await appService.settingsManager.setIsTestNetworksEnabled(true);
  expect(names()).toEqual(['norvix', 'norvix-test']);
  await appService.settingsManager.setIsTestNetworksEnabled(false);
  expect(names()).toEqual(['norvix']);
  await appService.settingsManager.setIsTestNetworksEnabled(true);
});

test('a saved network that cannot be opened yet keeps neither the app from starting nor its place', async () => {
  await store('tavro');
  await appService.initialize();
  expect([appService.chainName, appService.wallet.isNorvixWallet]).toEqual(['norvix', true]);
  expect(await AsyncWrapperStorage.getItem('chainName')).toBe('tavro');
});

test('a saved text that names no network ends the start', async () => {
  await store('Norvix');
  await expect(appService.initialize()).rejects.toThrow(
    'Error during wallet initialization, Norvix is not supported',
  );
  await AsyncWrapperStorage.removeItem('chainName');
  await appService.initialize();
});

test.each(NETWORK_DICT)(
  '$key has services of one family, under its name on screen',
  ({ key, value }) => {
    vi.spyOn(appService, 'chainName', 'get').mockReturnValue(key);
    const { wallet, constants } = appService.initServices();
    expect([wallet.chainName, wallet.family]).toEqual([key, constants.family]);
    expect(constants.CURRENT_NET_DISPLAY_NAME).toBe(value);
    const { isNorvixWallet: NORVIX, isTavroWallet: TAVRO, isEVMWallet: EVM } = wallet;
    const live = Object.entries({ NORVIX, TAVRO, EVM }).filter(([, isLive]) => isLive);
    expect(live).toEqual([[constants.family, true]]);
  },
);
