/*
 * Tests how lists of accounts and keys are merged, ordered, saved and restored, first for a Norvix
 * network, then for Tavro and EVM ones. `norvix` and `evm` write the given items to the storage
 * and initialise new utilities from it. Called without items, they act as a restart that reads
 * what was saved before. Changes made by the sorting methods are therefore written with
 * `saveDataToAsyncStorage` before such a restart.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { enteredKeyRecord } from '@/services/web/enteredKey';
import type { AuthRecord } from '@/types/accounts';
import { isAccountsEqual } from './authUtilsBase';
import { AuthUtilsEVM } from './authUtilsEVM';
import { AuthUtilsNorvix } from './authUtilsNorvix';

/**
 * Shared by all utilities of this document's tests, so its calls add up, and the tests look only
 * at the last one.
 */
const setUserAccounts = vi.fn();
/**
 * The key is derived from the name, so two accounts differ in both unless a test overrides one of
 * them.
 */
const account = (actor: string): AuthRecord => ({ actor, keys: [`PUB_K1_${actor}`] });
/**
 * A key without an account has an empty actor, so it can be recognised only by the key itself.
 */
const keyOnly = (key: string): AuthRecord => ({ actor: '', name: '', keys: [key] });
const alice = account('alice');
const bob = account('bob');
const carol = account('carol');
const dave = account('dave');
const key1 = keyOnly('0x1');
const key2 = keyOnly('0x2');

/** Returns the account names, or the first key where there is no account: "alice", "0x1". */
const shown = (auths?: AuthRecord[]) => auths?.map(({ actor, keys }) => actor || keys?.[0]);
/**
 * Returns null for an item that was never saved, which keeps it apart from an empty list.
 */
const saved = async (item: string) => {
  const text = await AsyncWrapperStorage.getItem(item);
  return text === null ? null : shown(JSON.parse(text));
};

/** Saves the given items, and initialises the utilities with them. */
async function start<Utils extends { initialize(): Promise<void> }>(
  utils: Utils,
  stored: Record<string, AuthRecord[] | string> = {},
): Promise<Utils> {
  for (const [item, value] of Object.entries(stored)) {
    // A string is stored as it is, so that a test can also save invalid JSON.
    const text = typeof value === 'string' ? value : JSON.stringify(value);
    await AsyncWrapperStorage.setItem(item, text);
  }
  await utils.initialize();
  return utils;
}
/**
 * Without an argument nothing is written, and the item that is already stored gets loaded. An
 * empty array does count as an argument and overwrites that item.
 */
const norvix = (authSequence?: AuthRecord[] | string) =>
  start(
    new AuthUtilsNorvix({ setUserAccounts }, { AUTH_SEQUENCE_STORE_KEY: 'authSequence' }),
    authSequence ? { authSequence } : {},
  );
const evm = (stored?: Record<string, AuthRecord[] | string>) =>
  start(new AuthUtilsEVM({ setUserAccounts }), stored);

// Puts back the spies on the log and the storage. A storage that rejects each read must not
// outlive its test.
afterEach(() => vi.restoreAllMocks());

// If both records have a name, the names alone decide. The keys count only where a name is
// missing, and two records without anything in common to compare are not equal.
test.each([
  [
    'the same name and different keys',
    true,
    { actor: 'bob', keys: ['a'] },
    { actor: 'bob', keys: ['b'] },
  ],
  [
    'different names and the same key',
    false,
    { actor: 'bob', keys: ['a'] },
    { actor: 'eve', keys: ['a'] },
  ],
  [
    'the same key and a name in only one of them',
    true,
    { actor: 'bob', keys: ['a'] },
    { actor: '', keys: ['a'] },
  ],
  ['no names and a key in only one of them', false, { actor: '', keys: ['a'] }, { actor: '' }],
  ['neither names nor keys', false, { actor: '' }, { actor: '' }],
])('isAccountsEqual, for records with %s, is %s', (_, expected, a, b) => {
  expect(isAccountsEqual(a, b)).toBe(expected);
});

describe('on a Norvix network', () => {
  // In the second case dave is loaded before carol, and twice. The new accounts are sorted among
  // themselves and each is added once, so carol comes first.
  test.each([
    ['the first accounts are sorted by name', [], [bob, alice], ['alice', 'bob']],
    [
      'new accounts follow the known ones',
      [bob, alice],
      [dave, bob, carol, dave],
      ['bob', 'alice', 'carol', 'dave'],
    ],
    ['known accounts stay if a load lacks them', [bob, alice], [alice], ['bob', 'alice']],
    [
      'the lists of a Tavro or EVM wallet are ignored',
      [bob, alice],
      { norvix: [], norvixTestnet: [], evm: [] },
      ['bob', 'alice'],
    ],
  ])('%s', async (_, known, loaded, expected) => {
    const utils = await norvix(known);
    // Kept to show that the update builds a new array and does not change this one in place.
    const before = utils.authSequence;
    const list = utils.getSortedAuthsAndUpdateSequence(loaded);
    expect(shown(list)).toEqual(expected);
    expect(utils.authSequence).toBe(list);
    // The store may still hold the old list.
    expect(shown(before)).toEqual(shown(known));
  });

  test('the last chosen account comes first, even after a restart', async () => {
    const utils = await norvix([alice, bob]);
    // The name differs from the stored record, so the test also shows that the chosen record
    // replaces the stored one.
    const chosen = { ...bob, name: 'Bob' };
    expect(shown(utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(chosen))).toEqual([
      'bob',
      'alice',
    ]);
    // Here dave stays before carol: this method appends new accounts in the order given, while
    // `getSortedAuthsAndUpdateSequence` sorts them by name.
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

  test('accounts get new keys from a search by all stored keys, but not from one by a typed key', async () => {
    // This record holds a second key, '0x1#2', which the results below do not contain. It must
    // survive the merge.
    const phrase = { ...bob, keys: ['0x1#2', 'PUB_K1_bob'], addresses: ['0x1'] };
    const saved = { ...alice, name: 'Alice', addresses: ['0x2'] };
    const utils = await norvix([saved, phrase, carol]);
    const found = (actor: string, key: string) => ({ actor, permission: 'owner', keys: [key] });
    const replaced = found('alice', 'PUB_K1_new');
    // Bob is found with his known key and with a new one. The match with the known key wins, so he
    // keeps his keys and takes over only the permission. Alice is found only with a new key, so
    // her record is replaced and just her name is kept.
    const all = [found('bob', 'PUB_K1_bob'), found('bob', 'PUB_K1_new'), replaced];
    // The first method changes nothing here, because a search by one key says nothing about the
    // other keys of an account.
    expect(utils.getSortedAuthsWithNewAuthAndUpdateSequence(all)).toEqual([saved, phrase, carol]);
    expect(utils.getSortedAuthsAndUpdateSequence(all)).toEqual([
      { ...replaced, name: 'Alice' },
      { ...phrase, permission: 'owner' },
      carol,
    ]);
  });

  test('loads only accounts with a name, and tells the push service', async () => {
    // `key1` has no account name, so a Norvix wallet leaves it out.
    expect((await norvix([key1, alice])).authSequence).toEqual([alice]);
    expect(setUserAccounts).toHaveBeenLastCalledWith(['alice']);
  });

  test('invalid entries of the saved list are left out', async () => {
    // Each entry breaks the shape at another place: the record itself, the actor, the list of
    // keys, and an element of `waKeys`. Only these are dropped, while alice after them is kept.
    const invalid = [
      null,
      { actor: 7 },
      { actor: 'a', keys: 'PUB_K1_1' },
      { actor: 'b', waKeys: [1] },
    ];
    const { authSequence } = await norvix(JSON.stringify([...invalid, alice]));
    expect(authSequence).toEqual([alice]);
  });

  test('an empty list does not erase the saved one', async () => {
    const utils = await norvix();
    // Written after the start, so the utility's own list is empty while the storage has an
    // account.
    await AsyncWrapperStorage.setItem('authSequence', JSON.stringify([alice]));
    await utils.saveDataToAsyncStorage();
    expect(await saved('authSequence')).toEqual(['alice']);
  });

  test('a key that was typed into the browser is not saved with its account', async () => {
    const utils = await norvix();
    const key = enteredKeyRecord('PUB_K1_typed');
    // Differs from the typed key only in `fullKey`. It must be saved, while the typed key
    // disappears both as the selected key and from `waKeys`.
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
  // Alice is on both Norvix networks with the same key, so she must get a single row in the common
  // order.
  const stored = {
    authSequence: [bob, alice],
    authSequenceTestnet: [alice, carol],
    authTavroAccounts: [key1, key2],
  };

  test('keys and the accounts of both Norvix networks share one order, each key once', async () => {
    const mainAlice = { ...alice, name: 'on the main network' };
    const utils = await evm({ ...stored, authSequence: [bob, mainAlice] });
    // Without a saved order the keys come first, followed by the accounts by name. Of alice's two
    // records the one of the main network is used.
    expect(shown(utils.authSequence)).toEqual(['0x1', '0x2', 'alice', 'bob', 'carol']);
    expect(utils.authSequence).toContainEqual(mainAlice);
    expect(setUserAccounts).toHaveBeenLastCalledWith(['0x1', '0x2']);
  });

  test('the order survives a restart', async () => {
    const utils = await evm(stored);
    // Each choice moves to the front, so the earlier one ends up second: carol leads first, then
    // 0x2 followed by carol.
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(carol);
    expect(shown(utils.getSortedAuthsWithCurrentAuthAndUpdateSequence(key2))).toEqual([
      '0x2',
      'carol',
      '0x1',
      'alice',
      'bob',
    ]);
    await utils.saveDataToAsyncStorage();
    // Read without new items. If the order were not saved, the default one with 0x1 first would
    // come back.
    expect(shown((await evm()).authSequence)).toEqual(['0x2', 'carol', '0x1', 'alice', 'bob']);
  });

  test('new keys follow the known ones, and stay when the lists by network are replaced', async () => {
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
    // These lists lack alice, carol, 0x1 and 0x3, which all keep their places in the order. Only
    // dave is new and goes to the end.
    const lists = { norvix: [dave, bob], norvixTestnet: [], evm: [key2] };
    const all = ['bob', '0x1', '0x2', 'alice', 'carol', '0x3', 'dave'];
    expect(shown(utils.getSortedAuthsAndUpdateSequence(lists))).toEqual(all);
    // Unlike the order, the lists by network are taken over as they are, even an empty one.
    expect([utils.norvixMainnet, utils.norvixTestnet]).toEqual([lists.norvix, []]);
    await utils.saveDataToAsyncStorage();
    expect(shown((await evm()).authSequence)).toEqual(all);
  });

  test('each key keeps its row if accounts share a name or a key, or get new keys', async () => {
    const withKey = (auth: AuthRecord, key: string) => ({ ...auth, keys: [`PUB_K1_${key}`] });
    // Sorted, because this test is about which keys have a row and not about their order.
    const rows = (utils: AuthUtilsEVM) =>
      utils.authSequence.map(({ keys }) => keys?.[0]?.replace('PUB_K1_', '')).sort();
    // The key decides here. Three records of alice with different keys make three rows, while bob
    // and carol share a key and make one, so six records and `key1` give five rows less any
    // duplicate name.
    const utils = await evm({
      authSequence: [
        alice,
        withKey(alice, 'owner'),
        withKey(bob, 'shared'),
        withKey(carol, 'shared'),
      ],
      authSequenceTestnet: [withKey(alice, 'test')],
      authTavroAccounts: [key1],
    });
    expect(rows(utils)).toEqual(['0x1', 'alice', 'owner', 'shared', 'test']);
    await utils.addNewAuthsToSpecificChainList([withKey(alice, 'new')], 'norvix');
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({ ...withKey(alice, 'new'), name: 'Al' });
    await utils.saveDataToAsyncStorage();
    // The alice of the test network has another key, so the name given to the new one must not
    // reach her.
    expect(utils.norvixTestnet[0]?.name).toBeUndefined();

    // A Norvix wallet shows and saves alice only with her new key. The older keys must not get lost.
    const norvixUtils = await norvix();
    expect(shown(norvixUtils.authSequence)).toEqual(['bob', 'carol', 'alice']);
    await norvixUtils.saveDataToAsyncStorage();
    // The new key is added to the five from before, and the save by the Norvix wallet has removed
    // none.
    expect(rows(await evm())).toEqual(['0x1', 'alice', 'new', 'owner', 'shared', 'test']);
  });

  // Each network has its own stored list, and an EVM network such as Optimism uses the one of the
  // Tavro accounts.
  test.each([
    ['norvix', 'authSequence', ['bob', 'alice', 'dave']],
    ['norvix-test', 'authSequenceTestnet', ['alice', 'carol', 'dave']],
    ['optimism', 'authTavroAccounts', ['0x1', '0x2', 'dave']],
  ] as const)(
    'an account that was created on %s is appended to its list and to the order',
    async (chain, item, list) => {
      const utils = await evm(stored);
      // Dave is passed twice but must be added once.
      await utils.addNewAuthsToSpecificChainList([dave, dave], chain);
      // Nothing else is called in between, so the method itself has to save both the list and the
      // order.
      expect(await saved(item)).toEqual(list);
      const order = ['0x1', '0x2', 'alice', 'bob', 'carol', 'dave'];
      expect(shown(utils.authSequence)).toEqual(order);
      expect(await saved('authSequenceTavro')).toEqual(order);
    },
  );

  test('an account that a stranger creates for a key does not replace the name that the user has given to it', async () => {
    // Three states of a key: named by the user, deliberately left without a name, and not yet
    // asked about. Only the last one gives way to the account, which is why 'gift2' is shown but
    // 'gift0' and 'gift1' are not.
    const savings = { ...key1, name: 'Savings' };
    const nameless = { ...key2, shouldNotAskAccountName: true };
    const unasked = keyOnly('0x3');
    const utils = await evm({ authTavroAccounts: [savings, nameless, unasked] });
    const gifts = [savings, nameless, unasked].map(({ keys }, i) => ({ actor: `gift${i}`, keys }));
    const lists = { norvix: gifts.slice(0, 1), norvixTestnet: gifts.slice(1), evm: utils.evm };
    const rows = utils.getSortedAuthsAndUpdateSequence(lists);
    expect(rows.map(({ actor, name }) => actor || name)).toEqual(['Savings', '', 'gift2']);
  });

  test('an account whose key is on the curve R1 is kept only for Norvix', async () => {
    // Saved both in the list and in the order, so it has to be left out of the order in either
    // case.
    const withR1Key = { ...dave, keys: ['PUB_R1_dave'] };
    const utils = await evm({
      authSequence: [alice, withR1Key],
      authSequenceTavro: [withR1Key, alice],
    });
    expect(shown(utils.authSequence)).toEqual(['alice']);
    await utils.saveDataToAsyncStorage();
    // The hidden account must still be written back, or the Norvix wallet would lose it.
    expect(await saved('authSequence')).toEqual(['alice', 'dave']);
    expect(await saved('authTavroAccounts')).toEqual([]);
  });

  test('an account of an unknown network is added to no list', async () => {
    const utils = await evm(stored);
    // The cast gets a chain past the type check that the method has no list for.
    await utils.addNewAuthsToSpecificChainList([dave], 'solana' as never);
    expect(await saved('authTavroAccounts')).toEqual(['0x1', '0x2']);
    expect(shown(utils.authSequence)).toEqual(['0x1', '0x2', 'alice', 'bob', 'carol']);
  });

  test('a new name of a Norvix account is always saved, that of a key without an account only with `updateEntry`', async () => {
    const utils = await evm(stored);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({
      ...alice,
      name: 'Alice',
      permission: 'active',
    });
    // The name is taken over but the permission is not. `toEqual` treats an avatar of undefined
    // like a missing one.
    const named = [{ ...alice, name: 'Alice', avatar: undefined }, carol];
    expect(utils.norvixTestnet).toEqual(named);
    // A refresh loads the accounts from nodes, which do not know the name.
    const lists = { norvix: [bob], norvixTestnet: [alice, carol], evm: utils.evm };
    // The loaded alice has no name, so the known one has to be carried over into the new list.
    utils.getSortedAuthsAndUpdateSequence(lists);
    expect(utils.norvixTestnet).toEqual(named);
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({ ...key1, name: 'Savings' });
    // The name was passed without the flag, so the list of keys is still unchanged.
    expect(utils.evm).toEqual([key1, key2]);
    const updateEntry = true;
    utils.getSortedAuthsWithCurrentAuthAndUpdateSequence({ ...key1, name: 'Savings' }, updateEntry);
    expect(utils.evm).toEqual([{ ...key1, name: 'Savings' }, key2]);
  });
});

test.each([
  ['invalid JSON', '[{"actor":'],
  ['an object', '{"actor":"alice"}'],
  ['null', 'null'],
  ['a list of strings', '["alice"]'],
])('if the saved order is %s, the error is logged and the order is empty', async (_, text) => {
  const error = vi.spyOn(debug, 'error');
  expect((await norvix(text)).authSequence).toEqual([]);
  const utils = await evm({ authSequenceTavro: text, authTavroAccounts: [key1] });
  // The key comes from its own list, so an unreadable order costs only the order and not the key.
  expect(shown(utils.authSequence)).toEqual(['0x1']);
  // A Tavro or EVM wallet has also read the invalid order of the Norvix wallet.
  expect(error).toHaveBeenCalledTimes(3);
});

test('however large the images of the accounts are, the saved list can be read again', async () => {
  // The user's own account comes last in the list, and its name and image must be saved in full.
  const own = { ...alice, name: 'a'.repeat(1000), avatar: 'a'.repeat(20_000) };
  // Beside the last of these images there would be no room for the user's own account.
  const gifts = [450_000, 450_000, 199_000].map((size, i) => ({
    ...account(`gift${i}`),
    avatar: 'g'.repeat(size),
  }));
  const utils = await norvix();
  utils.getSortedAuthsWithNewAuthAndUpdateSequence([...gifts, own]);
  await utils.saveDataToAsyncStorage();
  const next = await norvix();
  // All three gifts lose their images but keep their rows. Even the smallest, with 199,000
  // characters, would exceed the 200,000 checked below together with the 21,000 of the own name
  // and image.
  expect(next.authSequence).toEqual([...gifts.map(({ avatar: _, ...gift }) => gift), own]);
  expect((await AsyncWrapperStorage.getItem('authSequence'))?.length).toBeLessThan(200_000);

  // A read that fails altogether must not make the start fail. The list is then empty.
  vi.spyOn(AsyncWrapperStorage, 'getItem').mockRejectedValue(new Error('Row too big'));
  expect((await norvix()).authSequence).toEqual([]);
});
