export interface PermissionLevel {
  actor: string;
  permission: string;
}

/** An action without its data. */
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

/**
 * The header of a transaction: its expiration, and a reference to a recent block, which binds it to one chain
 * ("transaction as proof of stake").
 */
export interface TaposHeader {
  /** The time in UTC in whole seconds, such as "2030-01-01T00:00:00". */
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

/** A transaction before it is signed. The header is added if it is missing. */
export interface PlainTransaction extends TransactionBase, Partial<TaposHeader> {
  actions: PlainAction[];
  context_free_actions?: PlainAction[];
  context_free_data?: string[];
}

export interface PackedTransaction extends TransactionBase, TaposHeader {
  actions: PackedAction[];
  context_free_actions?: PackedAction[];
}
