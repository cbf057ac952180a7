import { symbolToKey } from '../norvix/amounts';
import { nameToKey } from '../norvix/names';
import { Struct } from '../norvix/schema';
import { byId, singleRowKey, table } from '../norvix/table';
import { eosSystem } from './eosSystem';
import { type ReadOnlyContract, withRows } from './readOnlyChain';

const profiles = table(
  'accounts',
  new Struct('account_info', { account_name: 'name', display_name: 'string' }),
  ({ account_name }) => nameToKey(account_name),
);

const statistics = table('statext', new Struct('stats_ext', { staked: 'asset' }), singleRowKey);
const packages = table(
  'package',
  new Struct('package', { id: 'uint64', package_id: 'name', provider: 'name' }),
  byId,
);
const balances = table('accounts', new Struct('account', { balance: 'asset' }), singleRowKey);
const stake = new Struct('stake', { id: 'uint64', account: 'name', balance: 'asset' });

/** The contracts of EOS that the chain client reads. */
export const eosContracts: Record<string, ReadOnlyContract> = {
  eosio: eosSystem,
  'account.info': {
    tables: [
      withRows(profiles, { 'account.info': [{ account_name: 'carol', display_name: 'Carol' }] }),
    ],
  },
  dappservices: {
    tables: [
      withRows(statistics, { [String(symbolToKey('DAPP'))]: [{ staked: '900.0000 DAPP' }] }),
      withRows(packages, { dappservices: [{ id: 0, package_id: 'storage', provider: 'dana' }] }),
      withRows(balances, { carol: [{ balance: '70.0000 DAPP' }] }),
      withRows(table('staking', stake, byId), {
        carol: [{ id: 0, account: 'carol', balance: '20.0000 DAPP' }],
      }),
      withRows(table('refunds', stake, byId), {
        carol: [{ id: 0, account: 'carol', balance: '10.0000 DAPP' }],
      }),
    ],
  },
  dappairhodl1: { tables: [withRows(balances, { carol: [{ balance: '5.0000 DAPPHDL' }] })] },
};

/** Transactions that the chain will execute later, sorted by id. */
export const SCHEDULED_TRANSACTIONS = [
  {
    trx_id: 'c0ffee'.padEnd(64, '1'),
    sender: 'eosio',
    published: '2026-01-01T00:00:00.000',
    delay_until: '2026-01-04T00:00:00.000',
    transaction: { actions: [{ account: 'eosio', name: 'refund', data: { owner: 'carol' } }] },
  },
];
