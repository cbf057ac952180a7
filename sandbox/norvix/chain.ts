import { createHash } from 'node:crypto';
import { Serializer } from '@wharfkit/antelope';
import type { ActionCall, ExecutedAction, PermissionLevel, SignedTransaction } from './actions';
import type { Action, ActionContext, Contract } from './contract';
import { ChainError, check, refuse } from './errors';
import { Storage } from './storage';
import type { AnyTable, Table } from './table';

export const BLOCK_MS = 500;

export interface Receipt {
  /** The transaction's id. */
  id: string;
  block: number;
  /** The time of the block, in milliseconds. */
  time: number;
  actions: ExecutedAction[];
}

/** A transaction that was executed, with all that another node needs to execute it too. */
interface ExecutedTransaction {
  id: string;
  block: number;
  calls: readonly ActionCall[];
  signed?: SignedTransaction;
}

/**
 * A network of the EOSIO family, such as the two of Norvix. Only executed transactions are stored.
 * Blocks are computed from the clock.
 */
export class Chain<Name extends string = 'norvix' | 'norvix-test'> {
  readonly storage: Storage;
  /** All actions that were ever executed, oldest first. */
  readonly executedActions: ExecutedAction[];
  private readonly contracts: Map<string, Contract>;
  /** The transactions that came with signatures, by id. */
  private readonly signed: Map<string, SignedTransaction>;
  /** The transactions since this chain was created or copied, oldest first. */
  readonly newTransactions: ExecutedTransaction[] = [];
  /** How many of the next signed transactions are lost after a node has accepted them. */
  drops = 0;

  constructor(
    readonly name: Name,
    readonly chainId: string,
    readonly now: () => number,
    /** The time of block 0, in milliseconds. */
    readonly start: number,
    original?: Chain<Name>,
  ) {
    this.storage = new Storage(original?.storage);
    this.executedActions = [...(original?.executedActions ?? [])];
    this.contracts = new Map(original?.contracts);
    this.signed = new Map(original?.signed);
  }

  /** Returns an independent copy with the same history and state, on another clock. */
  copy(now: () => number): Chain<Name> {
    return new Chain(this.name, this.chainId, now, this.start, this);
  }

  get head(): number {
    return Math.floor((this.now() - this.start) / BLOCK_MS);
  }

  blockTime(block: number): number {
    return this.start + block * BLOCK_MS;
  }

  blockId(block: number): string {
    const id = createHash('sha256').update(`${this.chainId}${block}`).digest('hex');
    return block.toString(16).padStart(8, '0') + id.slice(8);
  }

  /** Returns the part of a block's id by which a transaction refers to the block. */
  blockPrefix(block: number): number {
    return Buffer.from(this.blockId(block), 'hex').readUInt32LE(8);
  }

  deploy(account: string, contract: Contract): void {
    this.contracts.set(account, contract);
  }

  contract(account: string): Contract | undefined {
    return this.contracts.get(account);
  }

  /** Returns the accounts where this contract is deployed. */
  deployments(contract: Contract): string[] {
    return [...this.contracts]
      .filter(([, deployed]) => deployed === contract)
      .map(([account]) => account);
  }

  /** Decodes an action's data. An account without a contract accepts any bytes. */
  decodeData(contract: string, action: string, data: Uint8Array): Record<string, unknown> {
    const abi = this.contracts.get(contract)?.abi;
    const type = abi?.getActionType(action);
    if (!abi || !type) return { hex_data: Buffer.from(data).toString('hex') };
    try {
      return Serializer.objectify(Serializer.decode({ data, type, abi }));
    } catch {
      return refuse('datastream attempted to read past the end');
    }
  }

  /**
   * Returns a contract's rows with their keys and payers, in the order of the keys. The rows have the
   * values of the time `now`.
   */
  entries(code: string, table: AnyTable, scope = code, now = this.now()) {
    return this.storage
      .rows(code, table, scope)
      .map((entry) => ({ ...entry, row: table.asOf?.(entry.row as never, now) ?? entry.row }));
  }

  rows<R>(code: string, table: Table<R>, scope = code, now = this.now()): R[] {
    return this.entries(code, table, scope, now).map(({ row }) => row as R);
  }

  row<R>(
    code: string,
    table: Table<R>,
    key: bigint,
    scope = code,
    now = this.now(),
  ): R | undefined {
    const row = this.storage.row(code, table, scope, key);
    return row && (table.asOf?.(row, now) ?? row);
  }

  /** Returns the actions that an account sent, received or was notified of, oldest first. */
  history(account: string): ExecutedAction[] {
    return this.executedActions.filter(({ receivers }) => receivers.includes(account));
  }

  /** Returns the actions of a transaction. */
  actionsOf(id: string): ExecutedAction[] {
    return this.executedActions.filter(({ transaction }) => transaction === id);
  }

  signedTransaction(id: string): SignedTransaction | undefined {
    return this.signed.get(id);
  }

  /** Runs an action without a signature, as if `by` had signed it. The contract's own checks still apply. */
  execute(contract: string, name: string, data: Record<string, unknown>, by: string): Receipt {
    const id = createHash('sha256')
      .update(`${this.chainId}${this.executedActions.length}`)
      .digest('hex');
    const authorization = [{ actor: by, permission: 'active' }];
    return this.run({ id, block: this.head + 1, calls: [{ contract, name, data, authorization }] });
  }

  /** Executes a transaction whose header and signatures have been checked. */
  executeSigned(signed: SignedTransaction): Receipt {
    if (this.drops > 0) {
      this.drops -= 1;
      // The response looks successful, but only a copy of the chain has changed.
      return this.copy(this.now).executeSigned(signed);
    }
    const { id, calls } = signed;
    return this.run({ id, block: this.head + 1, calls, signed });
  }

  /** Executes all actions of a transaction, or none of them. */
  protected run(execution: ExecutedTransaction): Receipt {
    const { id, block, calls, signed } = execution;
    const before = this.executedActions.length;
    try {
      this.storage.runOrUndo(() => {
        for (const call of calls) this.apply(id, block, call);
      });
    } catch (error) {
      this.executedActions.length = before;
      throw error;
    }
    if (signed) this.signed.set(id, signed);
    this.newTransactions.push(execution);
    return { id, block, time: this.blockTime(block), actions: this.executedActions.slice(before) };
  }

  private apply(transaction: string, block: number, call: ActionCall): void {
    const { contract: account, name, data, authorization } = call;
    if (!this.storage.account(account)) {
      const message = `action's code account '${account}' does not exist`;
      throw new ChainError('transaction_exception', message);
    }
    const receivers = [account];
    const sequence = this.executedActions.length + 1;
    const time = this.blockTime(block);
    this.executedActions.push({ ...call, sequence, time, block, transaction, receivers });

    // An account without a contract accepts any action and does nothing.
    const contract = this.contracts.get(account);
    if (!contract) return;
    const action: Action | undefined = contract.actions[name];
    check(action, 'unknown action');
    const context: ActionContext = {
      ...this.contextOf(account, time, authorization),
      notify(receiver) {
        if (!receivers.includes(receiver)) receivers.push(receiver);
      },
      runAction: (contract, name, data, by) => {
        const authorization = [{ actor: by, permission: 'active' }];
        this.apply(transaction, block, { contract, name, data, authorization });
      },
      runAuthorized: (action) => this.apply(transaction, block, action),
    };
    action.run(context, data as never);
  }

  /** Creates what a contract can use while it runs. `put` and `remove` change only its own tables. */
  private contextOf(
    self: string,
    now: number,
    authorization: readonly PermissionLevel[],
  ): Omit<ActionContext, 'notify' | 'runAction' | 'runAuthorized'> {
    const { storage } = this;
    const hasAuthority = (account: string) => authorization.some(({ actor }) => actor === account);
    return {
      self,
      now,
      storage,
      authorization,
      hasAuthority,
      requireAuthority(account) {
        if (hasAuthority(account)) return;
        throw new ChainError('missing_auth_exception', `missing authority of ${account}`);
      },
      isAccount: (account) => storage.account(account) !== undefined,
      decodeData: (contract, action, hex) =>
        this.decodeData(contract, action, Buffer.from(hex, 'hex')),
      rows: (table, scope, code = self) => this.rows(code, table, scope, now),
      row: (table, scope, key, code = self) => this.row(code, table, key, scope, now),
      put: (table, scope, row, payer) => storage.put(self, table, scope, row, payer),
      remove: (table, scope, key) => storage.remove(self, table, scope, key),
    };
  }
}
