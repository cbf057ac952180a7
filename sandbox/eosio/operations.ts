import type { NetworkName } from '../norvix/genesis';
import type { World } from '../world';
import type { OtherNetwork } from './networks';
import { putRows } from './readOnlyChain';

export const eosioOperations = {
  /** Adds or replaces rows of any table, on any network of the EOSIO family. */
  'eosio.put': (
    { norvix, eosio }: World,
    network: NetworkName | OtherNetwork,
    code: string,
    table: string,
    scope: string,
    rows: unknown[],
  ): void => {
    const isNorvix = network === 'norvix' || network === 'norvix-test';
    putRows(isNorvix ? norvix[network] : eosio.get(network), code, table, scope, rows);
  },
};
