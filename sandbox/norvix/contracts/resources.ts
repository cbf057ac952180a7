import { nameToKey } from '../names';
import { Struct } from '../schema';
import { table } from '../table';

/**
 * The resources that an account may use. Each account has a scope of its own, named after it, because
 * clients search for account names in the list of this table's scopes.
 */
export const userres = table(
  'userres',
  new Struct('user_resources', {
    owner: 'name',
    net_weight: 'asset',
    cpu_weight: 'asset',
    ram_bytes: 'int64',
  }),
  ({ owner }) => nameToKey(owner),
);

export const resourcesRow = (owner: string, ram_bytes: number) => ({
  owner,
  net_weight: '0.0000 NVX',
  cpu_weight: '0.0000 NVX',
  ram_bytes,
});

export const globalState = table(
  'global',
  new Struct('eosio_global_state', {
    max_transaction_lifetime: 'uint32',
    max_authority_depth: 'uint16',
    max_ram_size: 'uint64',
  }),
  () => nameToKey('global'),
);

export const LIMITS = {
  max_transaction_lifetime: 3600,
  max_authority_depth: 6,
  max_ram_size: '68719476736',
};
