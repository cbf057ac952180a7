import { userres } from '../norvix/contracts/resources';
import { nameToKey } from '../norvix/names';
import { Struct } from '../norvix/schema';
import { singleRowKey, table } from '../norvix/table';
import { type ReadOnlyContract, withRows } from './readOnlyChain';

const byOwner = ({ owner }: { owner: string }) => nameToKey(owner);

const powerUp = table(
  'powup.state',
  new Struct('powerup_state', {
    version: 'uint8',
    powerup_days: 'uint32',
    min_powerup_fee: 'asset',
  }),
  singleRowKey,
);

const delband = table(
  'delband',
  new Struct('delegated_bandwidth', {
    from: 'name',
    to: 'name',
    net_weight: 'asset',
    cpu_weight: 'asset',
  }),
  ({ to }) => nameToKey(to),
);

const connector = new Struct('connector', { balance: 'asset', weight: 'float64' });
const rammarket = table(
  'rammarket',
  new Struct('exchange_state', { supply: 'asset', base: connector, quote: connector }),
  singleRowKey,
);

const namebids = table(
  'namebids',
  new Struct('name_bid', { newname: 'name', high_bidder: 'name', high_bid: 'int64' }),
  ({ newname }) => nameToKey(newname),
);

const rexpool = table(
  'rexpool',
  new Struct('rex_pool', {
    version: 'uint8',
    total_lent: 'asset',
    total_unlent: 'asset',
    total_rent: 'asset',
    total_lendable: 'asset',
    total_rex: 'asset',
    namebid_proceeds: 'asset',
    loan_num: 'uint64',
  }),
  singleRowKey,
);

const rexbal = table(
  'rexbal',
  new Struct('rex_balance', {
    version: 'uint8',
    owner: 'name',
    vote_stake: 'asset',
    rex_balance: 'asset',
    matured_rex: 'int64',
    rex_maturities: [
      new Struct('pair_time_point_sec_int64', { first: 'time_point_sec', second: 'int64' }),
    ],
  }),
  byOwner,
);

const rexfund = table(
  'rexfund',
  new Struct('rex_fund', { version: 'uint8', owner: 'name', balance: 'asset' }),
  byOwner,
);

const rexqueue = table(
  'rexqueue',
  new Struct('rex_order', { version: 'uint8', owner: 'name', rex_requested: 'asset' }),
  byOwner,
);

const rexLoan = new Struct('rex_loan', {
  from: 'name',
  payment: 'asset',
  loan_num: 'uint64',
  expiration: 'time_point',
});

/** Creates a table with a loan for each of the borrowers. */
const loansTable = (name: string, borrowers: string[]) =>
  withRows(
    table(name, rexLoan, ({ loan_num }) => BigInt(loan_num), {
      indexes: [
        ({ expiration }) => BigInt(Date.parse(`${expiration}Z`)),
        ({ from }) => nameToKey(from),
      ],
    }),
    {
      eosio: borrowers.map((from, i) => ({
        from,
        payment: '0.5000 EOS',
        loan_num: i + 1,
        expiration: '2030-01-01T00:00:00.000',
      })),
    },
  );

/**
 * The tables for the resources of EOS. carol has rows in all tables of accounts and loans, and bruno has
 * none.
 */
export const eosSystem: ReadOnlyContract = {
  tables: [
    withRows(powerUp, { 0: [{ version: 0, powerup_days: 1, min_powerup_fee: '0.0001 EOS' }] }),
    withRows(userres, {
      carol: [
        { owner: 'carol', net_weight: '1.0000 EOS', cpu_weight: '4.0000 EOS', ram_bytes: 8150 },
      ],
    }),
    withRows(delband, {
      carol: [{ from: 'carol', to: 'carol', net_weight: '1.0000 EOS', cpu_weight: '4.0000 EOS' }],
    }),
    withRows(rammarket, {
      eosio: [
        {
          supply: '10000000000.0000 RAMCORE',
          base: { balance: '300000000000 RAM', weight: '0.50000000000000000' },
          quote: { balance: '5000000.0000 EOS', weight: '0.50000000000000000' },
        },
      ],
    }),
    withRows(namebids, {}),
    withRows(rexpool, {
      eosio: [
        {
          version: 0,
          total_lent: '2000000.0000 EOS',
          total_unlent: '6000000.0000 EOS',
          total_rent: '2999.0000 EOS',
          total_lendable: '8000000.0000 EOS',
          total_rex: '64000000000.0000 REX',
          namebid_proceeds: '1.5000 EOS',
          loan_num: 4,
        },
      ],
    }),
    withRows(rexbal, {
      eosio: [
        {
          version: 0,
          owner: 'carol',
          vote_stake: '100.0000 EOS',
          rex_balance: '800000.0000 REX',
          matured_rex: '5000000000',
          rex_maturities: [{ first: '2030-01-01T00:00:00', second: 3000000000 }],
        },
      ],
    }),
    withRows(rexfund, { eosio: [{ version: 0, owner: 'carol', balance: '12.5000 EOS' }] }),
    withRows(rexqueue, { eosio: [{ version: 0, owner: 'carol', rex_requested: '10.0000 REX' }] }),
    loansTable('cpuloan', ['carol', 'dana', 'alice', 'carol']),
    loansTable('netloan', ['dana', 'carol']),
  ],
};
