/*
 * Checks, with locations served by the sandbox, how the service judges where the user is.
 * `checkIpInfo` returns before the location has arrived, so the test has to wait for a visible
 * effect each time.
 */
import { ApiClass } from '@libs/chain-api/apiClass';
import { afterEach, expect, test, vi } from 'vitest';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../../sandbox/control';
import { NorvixService } from './norvixService';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

afterEach(() => vi.restoreAllMocks());

test('the location of the device decides whether the user is restricted', async () => {
  const service = new NorvixService('norvix');
  const onRestricted = vi.fn();
  /** Returns whether the user is in New York, and how often `onRestricted` has been called so far. */
  const checkFrom = async (country_code: string, region_code: string) => {
    await control.run('identity.setLocation', { country_code, region_code });
    // Cleared so that the wait below ends with the new location and not with the previous one.
    service.kycIpInfo = undefined;
    await service.checkIpInfo(onRestricted);
    await vi.waitUntil(() => service.kycIpInfo);
    return [service.isNYResident(), onRestricted.mock.calls.length];
  };
  // There is no chain client before `initialize`, so no location is fetched and nothing is
  // restricted.
  await service.checkIpInfo(onRestricted);
  expect([service.isNYResident(), service.isOFACCountry]).toEqual([false, false]);

  await service.initialize(new ApiClass('norvix'));
  expect(await checkFrom('US', 'CA')).toEqual([false, 0]);
  expect(await checkFrom('US', 'NY')).toEqual([true, 0]);
  // RU is in `OFAC_COUNTRIES`, which triggers the callback for the first time.
  expect(await checkFrom('RU', 'MOW')).toEqual([false, 1]);

  // Without a response the last known location counts.
  const error = vi.spyOn(debug, 'error');
  await control.fault('norvix/identity/v1/kyc', { status: 500 });
  await service.checkIpInfo(onRestricted);
  // The failure is caught in the background, so the logged error is the only sign of it.
  await vi.waitUntil(() => error.mock.calls.length);
  expect(error).toHaveBeenCalledWith('Error while checkIpInfo', expect.any(String));
  expect(service.kycIpInfo?.country_code).toBe('RU');
  expect(onRestricted).toHaveBeenCalledOnce();
});
