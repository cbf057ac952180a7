/*
 * Drives one fake SDK through two phases: first connected but without a key, then with one. The
 * first phase has to leave no calls behind, because the second counts calls on the same mocks.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { settings } from '@/settings/settings';
import { appsFlyerService, connectAttributionService } from './attribution';

// The connected SDK and the key are shared module state, so both are cleared for the next test.
afterEach(() => {
  connectAttributionService(undefined);
  settings.reports.attributionKey = '';
  vi.restoreAllMocks();
});

test('reports events and installs only if the service is configured, and logs its errors', async () => {
  const stop = vi.fn();
  const sdk = {
    init: vi.fn().mockRejectedValue('offline'),
    onInstallConversionData: vi.fn().mockReturnValue(stop),
    onAppOpenAttribution: vi.fn().mockReturnValue(stop),
    logEvent: vi.fn(() => {
      // This throws at once, while `init` returns a rejected promise, so both ways of failing are
      // covered.
      throw new Error('not started');
    }),
  };
  connectAttributionService(sdk);
  appsFlyerService.init();
  appsFlyerService.initListeners()();
  appsFlyerService.logEvent('af_login');
  expect([...sdk.init.mock.calls, ...sdk.logEvent.mock.calls, ...stop.mock.calls]).toEqual([]);

  settings.reports.attributionKey = 'key';
  const log = vi.spyOn(debug, 'log');
  const error = vi.spyOn(debug, 'error');
  const stopListening = appsFlyerService.initListeners();
  appsFlyerService.init();
  appsFlyerService.logEvent('af_login');
  // The error of `logEvent` is logged at once and the rejection of `init` only later, so it comes
  // second although `init` was called first.
  await vi.waitUntil(() => error.mock.calls.length === 2);
  expect(sdk.init).toHaveBeenCalledWith({ devKey: 'key' });
  expect(sdk.logEvent).toHaveBeenCalledWith('af_login', {});
  expect(error.mock.calls).toEqual([
    ['[AppsFlyer] Error in logEvent:', 'not started'],
    ['[AppsFlyer] not initialized', 'offline'],
  ]);

  // The listener was registered only once, since the first `initListeners` ran without a key.
  const onInstallData = sdk.onInstallConversionData.mock.calls[0]?.[0];
  onInstallData({ data: { is_first_launch: 'false', af_status: 'Organic' } });
  onInstallData({ data: { is_first_launch: 'true', af_status: 'Organic' } });
  onInstallData({});
  expect(log.mock.calls.map(([, text]) => text)).toEqual([
    'This is not first launch',
    'This is first launch and an Organic Install',
  ]);
  // The conversion without data adds the third error.
  expect(error).toHaveBeenCalledTimes(3);
  stopListening();
  expect(stop).toHaveBeenCalledTimes(2);
});
