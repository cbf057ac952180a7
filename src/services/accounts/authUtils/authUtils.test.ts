import { afterEach, describe, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { sessionKeyRecord } from '@/services/web/sessionKey';
import type { AuthRecord } from '@/types/accounts';
import { isAccountsEqual } from './authUtilsBase';
import { AuthUtilsEVM } from './authUtilsEVM';
import { AuthUtilsNorvix } from './authUtilsNorvix';

const setUserAccounts = vi.fn();
const account = (actor: string): AuthRecord => ({ actor, keys: [`PUB_K1_${actor}`] });
const keyOnly = (key: string): AuthRecord => ({ actor: '', name: '', keys: [key] });
const alice = account('alice');
const bob = account('bob');
const carol = account('carol');
const dave = account('dave');
const key1 = keyOnly('0x1');
const key2 = keyOnly('0x2');

/** "alice" or "0x1", in order. */
const shown = (auths?: AuthRecord[]) => auths?.map(({ actor, keys }) => actor || keys?.[0]);
const saved = async (item: string) => {
  const text = await AsyncWrapperStorage.getItem(item);
  return text === null ? null : shown(JSON.parse(text));
};

async function start<Utils extends { initialize(): Promise<void> }>(
  utils: Utils,
  stored: Record<string, AuthRecord[] | string> = {},
): Promise<Utils> {
  for (const [item, value] of Object.entries(stored)) {
    const text = typeof value === 'string' ? value : JSON.stringify(value);
    await AsyncWrapperStorage.setItem(item, text);
  }
  await utils.initialize();
  return utils;
}
const norvix = (authSequence?: AuthRecord[] | string) =>
  start(
    new AuthUtilsNorvix({ setUserAccounts }, { AUTH_SEQUENCE_STORE_KEY: 'authSequence' }),
    authSequence ? { authSequence } : {},
  );
const evm = (stored?: Record<string, AuthRecord[] | string>) =>
  start(new AuthUtilsEVM({ setUserAccounts }), stored);

afterEach(() => vi.restoreAllMocks());

test.each([
  ['one name, other keys', { actor: 'bob', keys: ['a'] }, { actor: 'bob', keys: ['b'] }, true],
  ['other names, one key', { actor: 'bob', keys: ['a'] }, { actor: 'eve', keys: ['a'] }, false],
  ['a name on one side, one key', { actor: 'bob', keys: ['a'] }, { actor: '', keys: ['a'] }, true],
  ['a key on the left only', { actor: '', keys: ['a'] }, { actor: '' }, false],
  ['no keys at all', { actor: '' }, { actor: '' }, false],
])('the same account? %s', (_, a, b, expected) => {
  expect(isAccountsEqual(a, b)).toBe(expected);
});

describe('on a Norvix network', () => {
  test.each([
    ['first accounts go by name', [], [bob, alice], ['alice', 'bob']],
    [
      'new ones go behind the known',
      [bob, alice],
      [dave, bob, carol, dave],
      ['bob', 'alice', 'carol', 'dave'],
    ],
    ['known ones stay, even when they are missing', [bob, alice], [alice], ['bob', 'alice']],
    [
      'lists of other families change nothing',
      [bob, alice],
      { norvix: [], norvixTestnet: [], evm: [] },
      ['bob', 'alice'],
    ],
  ])('%s', async (_, known, loaded, expected) => {
    const utils = await norvix(known);
    const before = utils.authSequence;
    const list = utils.getSortedAuthsAndUpdateSequence(loaded);
    expect(shown(list)).toEqual(expected);
    expect(utils.authSequence).toBe(list);
    // Lists that the store holds are left as they are.
    expect(shown(before)).toEqual(shown(known));
  });

  test('the account chosen last comes first, even after a restart', async () => {
    const utils = await norvix([alice, bob]);
    const chosen = { ...bob, name: 'Bob' };
    expect(shown(utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(chosen))).toEqual([
      'bob',
      'alice',
    ]);
    expect(shown(utils.getSortedAuthsWithNewAuthAndUpdateSequence([dave, alice, carol]))).toEqual([
      'bob',
      'alice',
      'dave',
      'carol',
    ]);
    await utils.saveDataToAsyncStorage();

    const next = await norvix();
    expect(next.authSequence).toEqual([chosen, alice, dave, carol]);
  });

  test('keeps accounts with their Norvix keys only, and tells the push service of them', async () => {
    const mixed = { ...alice, keys: ['0x1', ...(alice.keys ?? [])] };
    expect((await norvix([key1, mixed])).authSequence).toEqual([alice]);
    expect(setUserAccounts).toHaveBeenLastCalledWith(['alice']);
  });

  test('an odd entry of the saved list is left out', async () => {
    const odd = [null, { actor: 7 }, { actor: 'a', keys: 'PUB_K1_1' }, { actor: 'b', waKeys: [1] }];
    const { authSequence } = await norvix(JSON.stringify([...odd, alice]));
    expect(authSequence).toEqual([alice]);
  });

  test('an empty list does not erase the saved one', async () => {
    const utils = await norvix();
    await AsyncWrapperStorage.setItem('authSequence', JSON.stringify([alice]));
    await utils.saveDataToAsyncStorage();
    expect(await saved('authSequence')).toEqual(['alice']);
  });

  test('a key that was typed into the browser is not saved with its account', async () => {
    const utils = await norvix();
    const key = sessionKeyRecord('PUB_K1_typed');
    const device = { ...key, fullKey: 'PUB_WA_device' };
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({
      ...alice,
      selectedWaKey: key,
      waKeys: [key, device],
    });
    await utils.saveDataToAsyncStorage();
    expect((await norvix()).authSequence).toEqual([{ ...alice, waKeys: [device] }]);
  });
});

describe('on a Tavro or EVM network', () => {
  const stored = {
    authSequence: [bob, alice],
    authSequenceTestnet: [alice, carol],
    authTavroAccounts: [key1, key2],
  };

  test('one order holds the keys and the accounts of both Norvix networks, each name once', async () => {
    const mainAlice = { ...alice, name: 'on the main network' };
    const utils = await evm({ ...stored, authSequence: [bob, mainAlice] });
    expect(shown(utils.authSequence)).toEqual(['0x1', '0x2', 'alice', 'bob', 'carol']);
    expect(utils.authSequence).toContainEqual(mainAlice);
    expect(setUserAccounts).toHaveBeenLastCalledWith(['0x1', '0x2']);
  });

  test('the order survives a restart', async () => {
    const utils = await evm(stored);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(carol);
    expect(shown(utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(key2))).toEqual([
      '0x2',
      'carol',
      '0x1',
      'alice',
      'bob',
    ]);
    await utils.saveDataToAsyncStorage();
    expect(shown((await evm()).authSequence)).toEqual(['0x2', 'carol', '0x1', 'alice', 'bob']);
  });

  test('loaded keys join the known, and stay when the lists by network are replaced', async () => {
    const utils = await evm(stored);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(bob);
    expect(shown(utils.getSortedAuthsAndUpdateSequence([keyOnly('0x3'), key1]))).toEqual([
      'bob',
      '0x1',
      '0x2',
      'alice',
      'carol',
      '0x3',
    ]);
    const lists = { norvix: [dave, bob], norvixTestnet: [], evm: [key2] };
    const all = ['bob', '0x1', '0x2', 'alice', 'carol', '0x3', 'dave'];
    expect(shown(utils.getSortedAuthsAndUpdateSequence(lists))).toEqual(all);
    expect([utils.norvixMainnet, utils.norvixTestnet]).toEqual([lists.norvix, []]);
    await utils.saveDataToAsyncStorage();
    expect(shown((await evm()).authSequence)).toEqual(all);
  });

  test('each key is a row, whatever its account is called and which other keys that gets', async () => {
    const other = (auth: AuthRecord, key: string) => ({ ...auth, keys: [`PUB_K1_${key}`] });
    const rows = (utils: AuthUtilsEVM) =>
      utils.authSequence.map(({ keys }) => keys?.[0]?.replace('PUB_K1_', '')).sort();
    const utils = await evm({
      authSequence: [alice, other(alice, 'owner'), other(bob, 'shared'), other(carol, 'shared')],
      authSequenceTestnet: [other(alice, 'test')],
      authTavroAccounts: [key1],
    });
    expect(rows(utils)).toEqual(['0x1', 'alice', 'owner', 'shared', 'test']);
    await utils.addNewAuthsToSpecificChainList([other(alice, 'new')], 'norvix');
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({ ...other(alice, 'new'), name: 'Al' });
    await utils.saveDataToAsyncStorage();
    expect(utils.norvixTestnet[0]?.name).toBeUndefined();

    // A wallet of the main network shows the account once, and has no use for the older keys.
    const norvixUtils = await norvix();
    expect(shown(norvixUtils.authSequence)).toEqual(['bob', 'carol', 'alice']);
    await norvixUtils.saveDataToAsyncStorage();
    expect(rows(await evm())).toEqual(['0x1', 'alice', 'new', 'owner', 'shared', 'test']);
  });

  test.each([
    ['norvix', 'authSequence', ['bob', 'alice', 'dave']],
    ['norvix-test', 'authSequenceTestnet', ['alice', 'carol', 'dave']],
    ['optimism', 'authTavroAccounts', ['0x1', '0x2', 'dave']],
  ] as const)(
    'an account made on %s joins its list and the end of the order',
    async (chain, item, list) => {
      const utils = await evm(stored);
      await utils.addNewAuthsToSpecificChainList([dave, dave], chain);
      expect(await saved(item)).toEqual(list);
      const order = ['0x1', '0x2', 'alice', 'bob', 'carol', 'dave'];
      expect(shown(utils.authSequence)).toEqual(order);
      expect(await saved('authSequenceTavro')).toEqual(order);
    },
  );

  test('an account whose key opens no wallet here is kept for Norvix only', async () => {
    const ofR1 = { ...dave, keys: ['PUB_R1_dave'] };
    const utils = await evm({ authSequence: [alice, ofR1], authSequenceTavro: [ofR1, alice] });
    expect(shown(utils.authSequence)).toEqual(['alice']);
    await utils.saveDataToAsyncStorage();
    expect(await saved('authSequence')).toEqual(['alice', 'dave']);
    expect(await saved('authTavroAccounts')).toEqual([]);
  });

  test('an account of an unknown network joins no list', async () => {
    const utils = await evm(stored);
    await utils.addNewAuthsToSpecificChainList([dave], 'solana' as never);
    expect(await saved('authTavroAccounts')).toEqual(['0x1', '0x2']);
    expect(shown(utils.authSequence)).toEqual(['0x1', '0x2', 'alice', 'bob', 'carol']);
  });

  test('a new name reaches the lists of the Norvix networks, and a key’s own entry when asked', async () => {
    const utils = await evm(stored);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({
      ...alice,
      name: 'Alice',
      permission: 'active',
    });
    const named = [{ ...alice, name: 'Alice', avatar: undefined }, carol];
    expect(utils.norvixTestnet).toEqual(named);
    // A refresh brings what the nodes know.
    const lists = { norvix: [bob], norvixTestnet: [alice, carol], evm: utils.evm };
    utils.getSortedAuthsAndUpdateSequence(lists);
    expect(utils.norvixTestnet).toEqual(named);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({ ...key1, name: 'Savings' });
    expect(utils.evm).toEqual([key1, key2]);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({ ...key1, name: 'Savings' }, true);
    expect(utils.evm).toEqual([{ ...key1, name: 'Savings' }, key2]);
  });
});

test.each([
  ['no JSON', '[{"actor":'],
  ['no list', '{"actor":"alice"}'],
  ['nothing', 'null'],
  ['a list of something else', '["alice"]'],
])('an order that holds %s is logged and empty, and the app starts', async (_, text) => {
  const error = vi.spyOn(debug, 'error');
  expect((await norvix(text)).authSequence).toEqual([]);
  const utils = await evm({ authSequenceTavro: text, authTavroAccounts: [key1] });
  expect(shown(utils.authSequence)).toEqual(['0x1']);
  expect(error).toHaveBeenCalledTimes(3);
});
