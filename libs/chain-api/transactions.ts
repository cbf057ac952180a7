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
  /** Hexadecimal digits. */
  data: string;
}

export interface TaposHeader {
  /** In UTC; whole seconds. */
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

/** What callers want to have signed. A header that stands in it already is kept. */
export interface PlainTransaction extends TransactionBase, Partial<TaposHeader> {
  actions: PlainAction[];
  context_free_actions?: PlainAction[];
  context_free_data?: string[];
}

export interface PackedTransaction extends TransactionBase, TaposHeader {
  actions: PackedAction[];
  context_free_actions?: PackedAction[];
}
