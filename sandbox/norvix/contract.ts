import type { ABI } from '@wharfkit/antelope';
import type { ExecutedAction, PermissionLevel } from './journal';
import { buildAbi, type Fields, type RecordOf, Struct } from './schema';
import type { Storage } from './storage';
import type { AnyTable, Table } from './table';

/** What a contract can read and do while it runs an action. If it throws, all changes are undone. */
export interface ActionContext {
  /** The contract's own account. */
  self: string;
  /** The time of the block, in milliseconds. */
  now: number;
  /** Accounts and their permissions, for the system contract. */
  storage: Storage;
  authorization: readonly PermissionLevel[];
  hasAuthority(account: string): boolean;
  requireAuthority(account: string): void;
  isAccount(name: string): boolean;
  /** Notifies an account of the action, which then appears in that account's history. */
  notify(account: string): void;
  /**
   * Runs another contract's action, signed by this contract or by the account that authorised this
   * action.
   */
  call(contract: string, action: string, data: Record<string, unknown>, by: string): void;
  /** Runs an action with any authorisation, which only the network's own contracts may do. */
  send(action: Pick<ExecutedAction, 'contract' | 'name' | 'data' | 'authorization'>): void;
  /** Unpacks the data of an action of any contract, given as hexadecimal digits. */
  read(contract: string, action: string, data: string): Record<string, unknown>;

  rows<R>(table: Table<R>, scope: string, code?: string): R[];
  row<R>(table: Table<R>, scope: string, key: bigint, code?: string): R | undefined;
  /**
   * Adds the row, or replaces the one with its key. Without `payer` the account that pays for it
   * stays the same.
   */
  put<R>(table: Table<R>, scope: string, row: R, payer?: string): void;
  remove(table: AnyTable, scope: string, key: bigint): void;
}

export interface Action {
  fields: Fields;
  run(context: ActionContext, data: never): void;
}

export function action<F extends Fields>(
  fields: F,
  run: (context: ActionContext, data: RecordOf<F>) => void,
): Action {
  return { fields, run };
}

export class Contract {
  private built: ABI | undefined;

  constructor(
    readonly actions: Readonly<Record<string, Action>>,
    readonly tables: readonly AnyTable[] = [],
  ) {}

  get abi(): ABI {
    const actions = Object.entries(this.actions).map(
      ([name, { fields }]) => new Struct(name, fields),
    );
    this.built ??= buildAbi(actions, [...this.tables]);
    return this.built;
  }
}
