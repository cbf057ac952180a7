import { createHash } from 'node:crypto';
import type { Chain } from '../norvix/chain';
import { action } from '../norvix/contract';
import { refuse } from '../norvix/errors';
import { nameToKey } from '../norvix/names';
import type { Endpoints, NodeRequest } from '../norvix/node/nodeRequest';
import { type Fields, Struct } from '../norvix/schema';
import { byId, singleRowKey, table } from '../norvix/table';
import { Reply } from '../reply';
import { type ReadOnlyContract, withRows } from './readOnlyChain';

/** Hashes a name as the contracts do: the first 16 bytes of its SHA-1 as a little-endian number. */
function hashOf(name: string): string {
  const digest = createHash('sha1').update(name).digest();
  return String(digest.readBigUInt64LE(0) | (digest.readBigUInt64LE(8) << 64n));
}

const accountmap = table(
  'accountmap',
  new Struct('eosio_name', { account: 'name', clientkey: 'string' }),
  ({ account }) => nameToKey(account),
);

const fionames = table(
  'fionames',
  new Struct('fioname', {
    id: 'uint64',
    name: 'string',
    namehash: 'uint128',
    domainhash: 'uint128',
    expiration: 'uint64',
    owner_account: 'name',
  }),
  byId,
  {
    indexes: [
      ({ domainhash }) => BigInt(domainhash),
      ({ expiration }) => BigInt(expiration),
      ({ owner_account }) => nameToKey(owner_account),
      ({ namehash }) => BigInt(namehash),
    ],
  },
);

const domains = table(
  'domains',
  new Struct('domain', {
    id: 'uint64',
    name: 'string',
    domainhash: 'uint128',
    account: 'name',
    expiration: 'uint64',
  }),
  byId,
  {
    indexes: [
      ({ account }) => nameToKey(account),
      ({ expiration }) => BigInt(expiration),
      ({ domainhash }) => BigInt(domainhash),
    ],
  },
);

const voters = table(
  'voters',
  new Struct('voter_info', { id: 'uint64', fioaddress: 'string', owner: 'name' }),
  byId,
  { indexes: [({ fioaddress }) => BigInt(hashOf(fioaddress)), ({ owner }) => nameToKey(owner)] },
);

const producers = table(
  'producers',
  new Struct('producer_info', { id: 'uint64', owner: 'name' }),
  byId,
);

const fiofees = table(
  'fiofees',
  new Struct('fiofee', { id: 'uint64', end_point: 'string', suf_amount: 'uint64' }),
  byId,
);

const stat = table('stat', new Struct('currency_stats', { supply: 'asset' }), singleRowKey);
const pool = new Struct('reward_pool', { rewards: 'uint64' });

const EXPIRATION_S = 1_900_000_000;

/** Returns an account's public key. Keys are only compared here, so this one does not have to be valid. */
export const fioKeyOf = (account: string): string => `FIO5${account}`;

const ADDRESSES = { 'carol@wallet': 'carol', 'dana@wallet': 'dana', 'shop@bakery': 'carol' };
const DOMAINS = { wallet: 'dana', bakery: 'carol' };
/** Nodes write numbers of more than 32 bits as strings. */
const FEES = {
  add_pub_address: 600_000_000,
  msig_approve: 400_000_000,
  cancelfndreq: '8000000000',
};

/** Creates an action that is only there for its ABI, which clients read. */
const readOnlyAction = (fields: Fields) =>
  action({ ...fields, max_fee: 'int64', actor: 'name' }, () => refuse('this network is read-only'));

/** The contracts of FIO that the chain client reads. carol and dana have FIO names, and bruno has none. */
export const fioContracts: Record<string, ReadOnlyContract> = {
  eosio: {
    tables: [
      withRows(voters, { eosio: [{ id: 0, fioaddress: 'carol@wallet', owner: 'carol' }] }),
      withRows(producers, { eosio: ['dana', 'carol'].map((owner, id) => ({ id, owner })) }),
    ],
  },
  'eosio.msig': { tables: [], actions: { unapprove: readOnlyAction({ proposal_name: 'name' }) } },
  'fio.reqobt': { tables: [], actions: { cancelfndreq: readOnlyAction({ tpid: 'string' }) } },
  'fio.address': {
    actions: {
      addaddress: readOnlyAction({ fio_address: 'string', tpid: 'string' }),
      regdomain: readOnlyAction({ fio_domain: 'string' }),
      addnft: readOnlyAction({ fio_address: 'string' }),
    },
    tables: [
      withRows(accountmap, {
        'fio.address': ['carol', 'dana'].map((account) => ({
          account,
          clientkey: fioKeyOf(account),
        })),
      }),
      withRows(fionames, {
        'fio.address': Object.entries(ADDRESSES).map(([name, owner_account], id) => ({
          id,
          name,
          namehash: hashOf(name),
          domainhash: hashOf(name.replace(/.*@/, '')),
          expiration: EXPIRATION_S,
          owner_account,
        })),
      }),
      withRows(domains, {
        'fio.address': Object.entries(DOMAINS).map(([name, account], id) => ({
          id,
          name,
          domainhash: hashOf(name),
          account,
          expiration: EXPIRATION_S,
        })),
      }),
    ],
  },
  'fio.fee': {
    tables: [
      withRows(fiofees, {
        'fio.fee': Object.entries(FEES).map(([end_point, suf_amount], id) => ({
          id,
          end_point,
          suf_amount,
        })),
      }),
    ],
  },
  'fio.token': { tables: [withRows(stat, { FIO: [{ supply: '1000.000000000 FIO' }] })] },
  'fio.treasury': {
    tables: [
      withRows(table('bprewards', pool, singleRowKey), {
        'fio.treasury': [{ rewards: 1_500_000_000 }],
      }),
      withRows(table('bpbucketpool', pool, singleRowKey), {
        'fio.treasury': [{ rewards: '20000000000' }],
      }),
    ],
  },
};

/** The circulating supply in FIO. */
export const CIRCULATING_SUPPLY = 400;

const notFound = (message: string) => new Reply(404, { message });

/** Creates an endpoint that passes the owner of the request's public key to `read`, and returns the result. */
const forKeyOwner =
  (read: (chain: Chain<string>, account: string) => object) =>
  (chain: Chain<string>, request: NodeRequest) => {
    const key = request.string('fio_public_key');
    const row = chain.rows('fio.address', accountmap).find(({ clientkey }) => clientkey === key);
    return row ? read(chain, row.account) : notFound('Public key not found');
  };

const domainsOf = (chain: Chain<string>, owner: string) => ({
  fio_domains: chain
    .rows('fio.address', domains)
    .filter(({ account }) => account === owner)
    .map(({ name }) => ({ fio_domain: name })),
});

/** The endpoints that only nodes of FIO have. */
export const fioEndpoints: Endpoints<Chain<string>> = {
  '/v1/chain/get_fio_balance': forKeyOwner(() => ({
    balance: 2_500_000_000,
    available: 2_500_000_000,
  })),
  '/v1/chain/get_fio_domains': forKeyOwner(domainsOf),
  '/v1/chain/get_fio_names': forKeyOwner((chain, owner) => ({
    ...domainsOf(chain, owner),
    fio_addresses: chain
      .rows('fio.address', fionames)
      .filter(({ owner_account }) => owner_account === owner)
      .map(({ name }) => ({ fio_address: name })),
  })),
  '/v1/chain/get_nfts_fio_address': (_, request) =>
    request.string('fio_address') === 'carol@wallet'
      ? { nfts: [{ chain_code: 'ETH', token_id: '7' }], more: 0 }
      : notFound('No NFTS are mapped'),
};
