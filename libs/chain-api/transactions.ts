export interface PermissionLevel {
  actor: string;
  permission: string;
}

export interface ActionHead {
  account: string;
  name: string;
  authorization: PermissionLevel[];
}

export interface PlainAction extends ActionHead {
  data: Record<string, unknown>;
}

export interface PackedAction extends ActionHead {
  /** The serialised data in hexadecimal. */
  data: string;
}

export interface TaposHeader {
  /** The time in UTC, in whole seconds. */
  expiration: string;
  ref_block_num: number;
  ref_block_prefix: number;
}

export interface TransactionBase {
  max_net_usage_words?: number;
  max_cpu_usage_ms?: number;
  delay_sec?: number;
  transaction_extensions?: [type: number, data: string][];
}

/** A transaction that a caller wants to have signed. If it contains a header, that is kept. */
export interface PlainTransaction extends TransactionBase, Partial<TaposHeader> {
  actions: PlainAction[];
  context_free_actions?: PlainAction[];
  context_free_data?: string[];
}

export interface PackedTransaction extends TransactionBase, TaposHeader {
  actions: PackedAction[];
  context_free_actions?: PackedAction[];
}
