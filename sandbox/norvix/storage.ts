import type { PermissionLevel } from './actions';
import { ChainError } from './errors';
import { parseKey } from './names';
import { packedSize } from './schema';
import type { AnyTable, Table } from './table';

export interface Authority {
  threshold: number;
  keys: { key: string; weight: number }[];
  accounts: { permission: PermissionLevel; weight: number }[];
  waits: { wait_sec: number; weight: number }[];
}

export interface Permission {
  /** The name of the parent permission; empty for "owner". */
  parent: string;
  authority: Authority;
}

/**
 * An action that needs another permission than "active". `code` is the contract, and `type` the action. An
 * empty `type` means the whole contract.
 */
export interface Link {
  code: string;
  type: string;
  requirement: string;
}

export interface Account {
  name: string;
  /** Milliseconds since the epoch. */
  created: number;
  /** The storage that the account may use, in bytes. */
  quota: number;
  permissions: Readonly<Record<string, Permission>>;
  links: readonly Link[];
}

interface StoredRow {
  row: unknown;
  payer: string;
  bytes: number;
}

/** The bytes that the chain charges for each row in addition to its size. */
const ROW_OVERHEAD_BYTES = 112;

/**
 * The state of the chain. Values are replaced and never changed in place, so that copies can share them
 * and every change can be undone.
 */
export class Storage {
  private readonly tables: Map<string, Map<bigint, StoredRow>>;
  private readonly accounts: Map<string, Account>;
  /** The bytes that each account uses. */
  private readonly usage: Map<string, number>;
  private undoSteps: (() => void)[] = [];
  /** The accounts whose usage has grown in the current call of `runOrUndo`. */
  private charged = new Set<string>();

  constructor(original?: Storage) {
    this.tables = new Map([...(original?.tables ?? [])].map(([id, rows]) => [id, new Map(rows)]));
    this.accounts = new Map(original?.accounts);
    this.usage = new Map(original?.usage);
  }

  /** Runs `change`. If it throws or an account exceeds its quota, everything that it wrote is undone. */
  runOrUndo<T>(change: () => T): T {
    this.undoSteps = [];
    this.charged = new Set();
    try {
      const result = change();
      for (const account of this.charged) this.checkQuota(account);
      return result;
    } catch (error) {
      for (const undo of this.undoSteps.reverse()) undo();
      throw error;
    }
  }

  private write<K, V>(map: Map<K, V>, key: K, value: V | undefined): void {
    const before = map.get(key);
    this.undoSteps.push(() => (before === undefined ? map.delete(key) : map.set(key, before)));
    if (value === undefined) map.delete(key);
    else map.set(key, value);
  }

  account(name: string): Account | undefined {
    return this.accounts.get(name);
  }

  allAccounts(): Account[] {
    return [...this.accounts.values()];
  }

  setAccount(account: Account): void {
    const before = this.accounts.get(account.name);
    this.write(this.accounts, account.name, account);
    this.charge(account.name, accountBytes(account) - (before ? accountBytes(before) : 0));
  }

  used(account: string): number {
    return this.usage.get(account) ?? 0;
  }

  private charge(account: string, bytes: number): void {
    this.write(this.usage, account, this.used(account) + bytes);
    if (bytes > 0) this.charged.add(account);
  }

  private checkQuota(name: string): void {
    const quota = this.accounts.get(name)?.quota ?? 0;
    if (this.used(name) <= quota) return;
    throw new ChainError(
      'ram_usage_exceeded',
      `account ${name} has insufficient ram; needs ${this.used(name)} bytes has ${quota} bytes`,
    );
  }

  /** Returns the rows in the order of their keys. */
  rows(
    code: string,
    table: AnyTable,
    scope: string,
  ): { key: bigint; row: unknown; payer: string }[] {
    const rows = this.tables.get(tableId(code, table.name, scope)) ?? [];
    return [...rows]
      .map(([key, { row, payer }]) => ({ key, row, payer }))
      .sort((a, b) => (a.key < b.key ? -1 : 1));
  }

  row<R>(code: string, table: Table<R>, scope: string, key: bigint): R | undefined {
    return this.tables.get(tableId(code, table.name, scope))?.get(key)?.row as R | undefined;
  }

  /** Writes a row. Without `payer`, the payer stays the same, and the contract pays for a new row. */
  put<R>(code: string, table: Table<R>, scope: string, row: R, payer?: string): void {
    const key = table.key(row);
    const before = this.tables.get(tableId(code, table.name, scope))?.get(key);
    const bytes = ROW_OVERHEAD_BYTES + packedSize(table.row, row);
    this.replace(code, table.name, scope, key, {
      row,
      payer: payer ?? before?.payer ?? code,
      bytes,
    });
  }

  remove(code: string, table: AnyTable, scope: string, key: bigint): void {
    this.replace(code, table.name, scope, key, undefined);
  }

  private replace(
    code: string,
    table: string,
    scope: string,
    key: bigint,
    stored: StoredRow | undefined,
  ): void {
    const id = tableId(code, table, scope);
    const rows = this.tables.get(id) ?? new Map<bigint, StoredRow>();
    const before = rows.get(key);
    this.tables.set(id, rows);
    this.write(rows, key, stored);
    if (before && stored && before.payer === stored.payer) {
      this.charge(stored.payer, stored.bytes - before.bytes);
    } else {
      if (before) this.charge(before.payer, -before.bytes);
      if (stored) this.charge(stored.payer, stored.bytes);
    }
  }

  /** Returns the scopes of a table that have rows, in the order of their names. */
  scopes(code: string, table: string): { scope: bigint; count: number }[] {
    const prefix = `${code}/${table}/`;
    return [...this.tables]
      .filter(([id, rows]) => id.startsWith(prefix) && rows.size > 0)
      .map(([id, rows]) => ({ scope: BigInt(id.slice(prefix.length)), count: rows.size }))
      .sort((a, b) => (a.scope < b.scope ? -1 : 1));
  }
}

const tableId = (code: string, table: string, scope: string): string =>
  `${code}/${table}/${parseKey(scope)}`;

/** Returns the storage that an account and its permissions need. */
function accountBytes({ permissions, links }: Account): number {
  const authorities = Object.values(permissions).map(({ authority }) => authority);
  const entries = authorities.flatMap(({ keys, accounts }) => [...keys, ...accounts]);
  return 2000 + authorities.length * 200 + entries.length * 40 + links.length * 160;
}
