import { Serializer } from '@wharfkit/antelope';
import { Chain } from '../norvix/chain';
import { type Action, Contract } from '../norvix/contract';
import { addSystemAccount } from '../norvix/genesis';
import { findTable } from '../norvix/node/tables';
import type { AnyTable, Table } from '../norvix/table';

/** A table with its initial rows, by scope. */
export interface FilledTable {
  table: AnyTable;
  scopes: Record<string, unknown[]>;
}

export const withRows = <R>(
  table: Table<R>,
  scopes: Record<string, NoInfer<R>[]>,
): FilledTable => ({
  table,
  scopes,
});

export interface ReadOnlyContract {
  tables: FilledTable[];
  /** They are never executed. Clients read their ABI. */
  actions?: Record<string, Action>;
}

/** Writes rows without running the contract. Throws if the ABI cannot encode a row. */
export function putRows(
  chain: Chain<string>,
  code: string,
  name: string,
  scope: string,
  rows: unknown[],
): void {
  const table = findTable(chain, code, name);
  const schema = { type: table.row.name, abi: chain.contract(code)?.abi };
  for (const object of rows) {
    Serializer.encode({ object, ...schema } as Parameters<typeof Serializer.encode>[0]);
    chain.storage.put(code, table as Table<unknown>, scope, object);
  }
}

/** Creates a read-only network: its contracts have rows, but cannot execute an action. */
export function createReadOnlyChain<Name extends string>(
  name: Name,
  now: () => number,
  contracts: Record<string, ReadOnlyContract>,
): Chain<Name> {
  const chain = new Chain(name, '', now, now());
  for (const [code, { tables, actions = {} }] of Object.entries(contracts)) {
    const contract = new Contract(
      actions,
      tables.map(({ table }) => table),
    );
    addSystemAccount(chain, code, contract);
    for (const { table, scopes } of tables) {
      for (const [scope, rows] of Object.entries(scopes)) {
        putRows(chain, code, table.name, scope, rows);
      }
    }
  }
  return chain;
}
