import type { ABI } from '@wharfkit/antelope';
import type { ActionCall, PermissionLevel } from './actions';
import { buildAbi, type Fields, type RecordOf, Struct } from './schema';
import type { Storage } from './storage';
import type { AnyTable, Table } from './table';

/** What a contract can read and do while it runs an action. If it throws, all changes are undone. */
export interface ActionContext {
  /** The contract's own account. */
  self: string;
  /** The time of the block, in milliseconds. */
  now: number;
  /** Accounts and their permissions, which only the system contract may change. */
  storage: Storage;
  authorization: readonly PermissionLevel[];
  hasAuthority(account: string): boolean;
  requireAuthority(account: string): void;
  isAccount(name: string): boolean;
  /** Notifies an account of the action, which then appears in that account's history. */
  notify(account: string): void;
  /** Runs another contract's action in the name of `by`. The caller must make sure that `by` allows it. */
  runAction(contract: string, action: string, data: Record<string, unknown>, by: string): void;
  /** Runs an action with any authorisation, which only the network's own contracts may do. */
  runAuthorized(action: ActionCall): void;
  /** Decodes the packed data of another contract's action from hexadecimal digits. */
  decodeData(contract: string, action: string, hex: string): Record<string, unknown>;

  /** Returns the rows of a table of this contract, or of the contract `code`. */
  rows<R>(table: Table<R>, scope: string, code?: string): R[];
  row<R>(table: Table<R>, scope: string, key: bigint, code?: string): R | undefined;
  /**
   * Adds a row or replaces the one with the same key. Without `payer`, the payer stays the same, and the
   * contract pays for a new row.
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
  private cachedAbi: ABI | undefined;

  constructor(
    readonly actions: Readonly<Record<string, Action>>,
    readonly tables: readonly AnyTable[] = [],
  ) {}

  get abi(): ABI {
    const actions = Object.entries(this.actions).map(
      ([name, { fields }]) => new Struct(name, fields),
    );
    this.cachedAbi ??= buildAbi(actions, [...this.tables]);
    return this.cachedAbi;
  }
}
