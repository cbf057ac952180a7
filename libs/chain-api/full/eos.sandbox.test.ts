/*
 * Checks the client's read operations for balances, REX, RAM, proxies and deferred transactions
 * against sandbox nodes and services. Two clients share one sandbox: `eos` finds filled tables,
 * while `norvix` lacks several of them and shows what a caller gets then. Tests change the sandbox
 * through `control`, with rows from `run` and replaced responses from `fault`, so it is reset
 * before each test.
 */
import { beforeEach, expect, it } from 'vitest';
import { control, createClient, takeRequestPaths } from '../../../sandbox/eosio/testClient';

const eos = createClient('eos');
const norvix = createClient('norvix');
/**
 * The stored row need not hold `scope`: `stakingRows` adds it, and this expectation checks that.
 */
const dapp = (balance: string) => [{ id: 0, account: 'carol', balance, scope: 'carol' }];

beforeEach(() => control.reset());

// For bruno, who has no rows, the node returns those of carol.
it.each([
  ['getRexBalance', { owner: 'carol', rex_balance: '800000.0000 REX' }, undefined],
  ['getRexQueued', { owner: 'carol', rex_requested: '10.0000 REX' }, undefined],
  ['getRexCpuLoans', [{ loan_num: 1 }, { loan_num: 4 }], []],
  ['getRexNetLoans', [{ loan_num: 2 }], []],
  ['getEosDepositedIntoRex', 12.5, 0],
  ['getAccountResources', { ram_bytes: 8150 }, undefined],
  ['delegatedBandwidth', { rows: [{ to: 'carol' }] }, { rows: [], more: false, next_key: '' }],
  ['getGravatar', { display_name: 'Carol' }, undefined],
  ['getDappBalance', { balance: '70.0000 DAPP' }, {}],
  ['getDapphodlBalance', { balance: '5.0000 DAPPHDL' }, {}],
  ['getDappStakes', dapp('20.0000 DAPP'), []],
  ['getDappUnstakes', dapp('10.0000 DAPP'), []],
] as const)(
  "%s returns an account's own rows, and never those of the next account",
  async (read, own, none) => {
    // Both sides are wrapped in an object because `toMatchObject` refuses plain numbers such as
    // the 12.5 of `getEosDepositedIntoRex`.
    expect({ read: await eos[read]('carol') }).toMatchObject({ read: own });
    expect(await eos[read]('bruno')).toEqual(none);
  },
);

it('reads the markets for CPU time, bandwidth and RAM', async () => {
  expect(await eos.getRentbwState()).toMatchObject({ powerup_days: 1 });
  // The price per byte, 0.0000166…, is rounded first.
  expect(await eos.getRamPriceInEos()).toBe(0.00001667 * 1024);
  // The expected figures fit together: 2e6 lent + 6e6 unlent = 8e6 lendable, 2e6 / 8e6 = 25
  // percent, and 8e6 / 64e9 = 0.000125 per REX.
  expect(await eos.getRexPool()).toEqual({
    version: 0,
    namebid_proceeds: 1.5,
    loan_num: 4,
    total_rent: 2999,
    total_rex: 64e9,
    total_lent: 2e6,
    total_unlent: 6e6,
    total_lendable: 8e6,
    lent_percent: 25,
    rex_price: 0.000125,
    resource_price: 2000,
  });
  expect(await eos.getDappStats()).toEqual({ staked: '900.0000 DAPP' });
  expect(await eos.getDspPackages()).toMatchObject([{ package_id: 'storage' }]);

  const side = (balance: string) => ({ balance, weight: '0.5' });
  const market = { supply: '1 RAMCORE', base: side('1000 RAM'), quote: side('3.0000 EOS') };
  await control.run('eosio.put', 'eos', 'eosio', 'rammarket', 'eosio', [market]);
  // 3 EOS against 1000 bytes is 0.003 EOS per byte, so 1024 bytes cost 3.072.
  expect(await eos.getRamPriceInEos()).toBe(3.072);
});

it('returns neutral values if a table is empty or missing, but throws for the REX pool and balance', async () => {
  await control.fault('eosio/eos', { body: '{"rows":[],"more":false}' });
  await expect(eos.getRexPool()).rejects.toThrow('"rexpool" is empty');
  expect([await eos.getRamPriceInEos(), await eos.getDappStats()]).toEqual([0, {}]);

  await expect(norvix.getRexBalance('carol')).rejects.toThrow('not specified in the ABI');
  expect(await norvix.getRexQueued('carol')).toBeUndefined();
  expect(await norvix.getRamPriceInEos()).toBe(0);
  expect(await norvix.getDspPackages()).toEqual([]);
  expect(await norvix.getDappBalance('carol')).toEqual({});
  // `encodeName` runs inside the `try` of `accountRows`, so the result is an empty list whether
  // the name or the table is refused.
  expect(await norvix.getDappStakes('a/b')).toEqual([]);
});

it('reads the yield and the price of REX from the explorer, if it has them for the network', async () => {
  expect(await norvix.getRexReturnRate()).toBe(0);
  expect(await norvix.getRexPriceChart()).toEqual({ actions: [] });
  expect(await norvix.getGravatar('carol')).toBeUndefined();
  await expect(eos.getRexReturnRate('mpr } secrets { key')).rejects.toThrow('is not a metric');
  // Covers all four calls above: networks without an explorer and a malformed metric are settled
  // before a request is sent.
  expect(await takeRequestPaths()).toEqual([]);

  expect(await eos.getRexReturnRate()).toBe(3.5);
  expect(await eos.getRexPriceChart()).toHaveLength(7);
  // A well-formed but unknown metric gives 0 instead of an error.
  expect(await eos.getRexReturnRate('unknown')).toBe(0);
  expect(await createClient('jungle').getRexPriceChart()).toEqual([]);
});

it('reads proxies from their directory', async () => {
  expect(await eos.getProxies()).toMatchObject([{ owner: 'carol' }]);
  expect(await eos.getProxyData('carol')).toMatchObject({ name: 'Carol votes' });
  await expect(eos.getProxyData('a/b&c')).rejects.toThrow('a/b&c is not a proxy');
});

it('finds a deferred transaction, and never returns the next one instead', async () => {
  expect(await eos.getDeferredTransaction('c0ffee')).toMatchObject({
    trx_id: expect.stringMatching(/^c0ffee1/),
    actions: [{ action_trace: { act: { name: 'refund' } } }],
  });
  // No transaction id starts with this prefix, so a row that merely follows it must be dropped.
  expect(await eos.getDeferredTransaction('beef00')).toEqual({});
  expect(await norvix.getDeferredTransaction('c0ffee')).toEqual({});
});
