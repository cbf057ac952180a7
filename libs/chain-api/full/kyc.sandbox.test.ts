/*
 * Checks the identity verification calls against a sandbox of the service and of the chain: the
 * list of countries, polling, errors and the encoding of names. Applications are made with
 * `apply`, decided through `control`, and read back with `statusOf`. The recorded requests show
 * which calls reached the service.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { control, createClient, takeRequestPaths } from '../../../sandbox/eosio/testClient';
import { KYC_COUNTRIES } from './kycCountries';

const chain = 'norvix';
const client = createClient(chain);
/**
 * The tier defaults to a number although the service's records hold text, which exercises the
 * conversion in `readStatus`.
 */
const statusOf = (actor: string, expectedTier: number | string = 2) =>
  client.checkUserKycStatus({ chain, actor, expectedTier });
const apply = (more = {}) =>
  client.applyForKyc({ chain, actor: 'bruno', tier: 2, country: 'NZ', ...more });
const respondWith = (body: string) => control.fault('explorer-api/norvix', { body });

beforeEach(() => control.reset());

it('returns the countries that both the client and the service know, in the order of the client', async () => {
  expect(KYC_COUNTRIES).toHaveLength(241);
  const countries = await client.fetchKycCountries({ chain });
  expect(countries[0]).toEqual({ key: 'AF', value: 'AF', flag: 'af', text: 'Afghanistan' });
  // Serbia has two codes: RS, and CS for the former country.
  expect(countries.map(({ text }) => text).join()).toBe(
    'Afghanistan,England,New Zealand,Serbia,Serbia,Zimbabwe',
  );
});

it('waits until an application is no longer pending', async () => {
  expect(await apply()).toEqual({ tier: '2', status: 'PENDING' });
  // Not awaited yet: the polling has to run while the test decides the application.
  const status = statusOf('bruno');
  const checks = async () => (await control.requests()).filter(({ path }) => /status/.test(path));
  // The first check must have ended before the decision. Otherwise it could already see PASSED,
  // and there would be no second check to measure.
  await vi.waitUntil(async () => (await checks()).some(({ end }) => end), 10_000);
  await control.run('kyc.decide', chain, 'bruno', 'PASSED');
  expect(await status).toBe('PASSED');
  const [first, second] = await checks();
  // The pause is 2000 ms; the limit of 1900 leaves room for timer inaccuracy.
  expect(Number(second?.start) - Number(first?.start)).toBeGreaterThan(1900);
});

it('does not ask the service about an account that is verified on the chain', async () => {
  expect(await statusOf('alice')).toBe('PASSED');
  expect(await takeRequestPaths()).toEqual(['norvix/node1/v1/chain/get_table_rows']);
});

it('throws the reason if there is no status', async () => {
  await expect(statusOf('bruno', '')).rejects.toThrow('Invalid parameters');
  await expect(statusOf('bruno')).rejects.toThrow('Could not fetch KYC record');
  await apply();
  await expect(statusOf('bruno', 1)).rejects.toThrow('No kyc data matching tier found');
  await control.run('kyc.decide', chain, 'bruno', 'FAILED');
  // A failed verification is a regular result and not an error.
  expect(await statusOf('bruno')).toBe('FAILED');
  await respondWith('[{"tier":"2"}]');
  await expect(statusOf('bruno')).rejects.toThrow('KYC Status not found');
});

it('throws if an application is refused or gets no response', async () => {
  await expect(apply({ country: 'AQ' })).rejects.toThrow('Country not supported');
  // `type` reaches the service because `applyForKyc` spreads the parameters after its own "apply".
  await expect(apply({ type: 'withdraw' })).rejects.toThrow('Unknown type withdraw');
  await respondWith('');
  await expect(apply()).rejects.toThrow('Could not apply for KYC');
});

it('encodes or refuses names that would change the URL', async () => {
  await expect(client.fetchKycCountries({ chain: 'norvix/x&type=y' })).rejects.toThrow();
  await expect(statusOf('bruno&actor=alice')).rejects.toThrow('is not an account name');
  // One path for two calls: the invalid account name was refused before a request was sent.
  expect(await takeRequestPaths()).toEqual([
    'explorer-api/norvix%2Fx%26type%3Dy/kyc?type=countries&chain=norvix%2Fx%26type%3Dy',
  ]);
});
