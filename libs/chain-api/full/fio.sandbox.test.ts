/*
 * Checks the FIO operations against a sandbox node and site: lookups by hash and owner, lists,
 * node calls, the supply and the completion of actions with fees. Each lookup is also tried with a
 * name or account that has no row, because a node asked for a lower bound answers with the next
 * row. The sandbox is shared, so it is reset before each test, and rows or faults that one test
 * adds do not reach the next.
 */
import { beforeEach, expect, it } from 'vitest';
import { fioKeyOf } from '../../../sandbox/eosio/fio';
import { control, createClient } from '../../../sandbox/eosio/testClient';
import { string_to_uint128_hash } from '../fio';

const fio = createClient('fio');
const namesOf = (rows: { name: string }[]) => rows.map(({ name }) => name);

/** Creates an action from "contract::action". */
function action(key: string, data: Record<string, unknown> = {}) {
  const [account = '', name = ''] = key.split('::');
  return { account, name, authorization: [], data };
}

beforeEach(() => control.reset());

// The hashes were computed with Python: int.from_bytes(hashlib.sha1(name).digest()[:16], 'little')
it.each([
  ['carol@wallet', '41326197946001876097933176416862679510'],
  ['dana@wallet', '130980452528724970105173240178938032637'],
  ['shop@bakery', '97523732109548416061883462704514009490'],
  ['wallet', '5661400519417277665696619020351309763'],
  ['bakery', '107039223389118396910682789799414483384'],
])('finds %s by its hash', async (name, hash) => {
  // The function returns hex digits without a prefix. Comparing numbers instead of text makes
  // leading zeros irrelevant: the hash of "wallet" has only 31 significant hex digits.
  expect(BigInt(`0x${await string_to_uint128_hash(name)}`)).toBe(BigInt(hash));
  // The "@" decides which table is searched, since addresses and domains have separate hash
  // indexes.
  if (name.includes('@')) {
    expect(await fio.getFIOAddressByName(name)).toMatchObject({ name, namehash: hash });
  } else expect(await fio.getFIODomainByName(name)).toMatchObject({ name, domainhash: hash });
});

it('does not return the name with the next hash if nobody has the requested name', async () => {
  // The next hash after that of "nowhere" belongs to "bakery" among the domains, and to "dana@wallet" among the
  // addresses.
  expect(await fio.getFIODomainByName('nowhere')).toBeUndefined();
  expect(await fio.getFIOAddressByName('nowhere')).toBeUndefined();
});

it("reads only an account's own rows", async () => {
  // The number that encodes this owner's name follows the one that encodes "carol".
  const neighbour = { id: 9, name: 'x@y', namehash: '1', domainhash: '1', expiration: 0 };
  // This row directly follows carol's rows in the index of owners. If the node includes it, the
  // filter on `owner_account` in `getFIOAddresses` has to remove it.
  const rows = [{ ...neighbour, owner_account: 'carol.......1' }];
  await control.run('eosio.put', 'fio', 'fio.address', 'fionames', 'fio.address', rows);
  expect(namesOf(await fio.getFIOAddresses('carol'))).toEqual(['carol@wallet', 'shop@bakery']);
  expect(await fio.getFIOPublicKey('carol')).toBe(fioKeyOf('carol'));
  expect(await fio.getFIOVoter('carol')).toMatchObject({ fioaddress: 'carol@wallet' });

  expect(await fio.getFIOAddresses('bruno')).toEqual([]);
  expect(await fio.getFIOPublicKey('bruno')).toBeUndefined();
  expect(await fio.getFIOVoter('bruno')).toBeUndefined();
});

it('lists the newest names and producers first', async () => {
  expect(namesOf(await fio.getDomains())).toEqual(['bakery', 'wallet']);
  // Reading in reverse starts at the upper bound, so this returns the one row with the highest key
  // up to 1.
  expect(namesOf(await fio.getAddresses(1, '1'))).toEqual(['dana@wallet']);
  expect(await fio.getFIOProducers(1)).toMatchObject([{ owner: 'carol' }]);
});

it('asks the node for the balance, the names and the NFTs of a key or an address', async () => {
  const key = fioKeyOf('carol');
  const unknown = fioKeyOf('bruno');
  expect(await fio.getFIOBalance(key)).toMatchObject({ balance: 2_500_000_000 });
  expect(await fio.getFIODomains(key)).toEqual([{ fio_domain: 'bakery', name: 'bakery' }]);
  expect((await fio.getFIOAddressesAndDomains(key))?.fio_addresses).toHaveLength(2);
  expect(await fio.getNFTsByFioAddress('carol@wallet')).toMatchObject([{ token_id: '7' }]);

  expect(await fio.getFIOBalance(unknown)).toBeNull();
  expect(await fio.getFIODomains(unknown)).toEqual([]);
  // This call has no fallback, unlike the three around it, so the node's error reaches the caller.
  await expect(fio.getFIOAddressesAndDomains(unknown)).rejects.toThrow('Public key not found');
  expect(await fio.getNFTsByFioAddress('dana@wallet')).toEqual([]);
});

it('returns the parts of the supply', async () => {
  // The locked part is 1000 - 400 = 600, and the producers' total is 1.5 + 20 = 21.5.
  expect(await fio.getFIOSupplyBreakdown()).toEqual({
    supply: 1000,
    circulating: 400,
    totalLocked: 600,
    bpRewards: 1.5,
    bpBucket: 20,
    totalBp: 21.5,
  });
  // Without the site's circulating supply the locked part cannot be computed, so the whole call
  // fails instead of returning a partial result.
  await control.fault('eosio/fio/site', { status: 500 });
  await expect(fio.getFIOSupplyBreakdown()).rejects.toMatchObject({ name: 'RpcError' });
});

const actor = 'carol';
const tpid = 'fees@sovek';
const fio_address = 'carol@wallet';
/**
 * Zero, an empty string and null count as existing values; only undefined is filled in. The case
 * above passes a copy, because the function writes into the data it receives.
 */
const given = { max_fee: 0, actor: 'dana', tpid: '', fio_address: null };

it.each([
  ['fio.address::addaddress', {}, { max_fee: 600_000_000, actor, tpid, fio_address }],
  ['fio.address::addaddress', { ...given }, given],
  ['eosio.msig::unapprove', {}, { max_fee: 400_000_000, actor }],
  ['fio.reqobt::cancelfndreq', {}, { max_fee: '8000000000', actor, tpid }],
  // The first of these actions is missing in the table of fees, the second in the client's list of fee names,
  // and the third in the contract.
  ['fio.address::regdomain', {}, { max_fee: 0, actor }],
  ['fio.address::addnft', {}, { actor, fio_address }],
  ['fio.address::renewdomain', {}, {}],
])('adds the missing fields to the action %s with the data %o', async (key, data, completed) => {
  const [result] = await fio.addFIOFeeToActions([action(key, data)], actor);
  // `toStrictEqual` also rejects a key whose value is undefined. So an action without a known fee
  // name must have no `max_fee` at all, while one that is merely absent from the fee table gets 0.
  expect(result?.data).toStrictEqual(completed);
});

it('adds no field for which the network or the account has no value, and throws without an ABI', async () => {
  const actions = [action('fio.address::addaddress')];
  // The result is ignored on purpose: the next check reads the original array, which shows that
  // the actions are changed in place.
  await createClient('fio-test').addFIOFeeToActions(actions, 'bruno');
  expect(actions[0]?.data).toStrictEqual({ max_fee: 600_000_000, actor: 'bruno' });
  // The ABI is read outside any `try`, so an unknown contract stops the whole call.
  await expect(fio.addFIOFeeToActions([action('nobody::act')], actor)).rejects.toThrow(
    'unknown key',
  );
});
