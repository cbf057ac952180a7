/** The chain's errors, with the codes and descriptions in the nodes' responses. */
const KINDS = {
  name_type_exception: [3010001, 'Invalid name'],
  public_key_type_exception: [3010002, 'Invalid public key'],
  packed_transaction_type_exception: [3010010, 'Invalid packed transaction'],
  asset_type_exception: [3010011, 'Invalid asset'],
  transaction_exception: [3040000, 'Transaction exception'],
  tx_no_action: [3040002, 'Transaction should have at least one normal action'],
  tx_no_auths: [3040003, 'Transaction should have at least one required authority'],
  expired_tx_exception: [3040005, 'Expired Transaction'],
  tx_exp_too_far_exception: [3040006, 'Transaction Expiration Too Far'],
  invalid_ref_block_exception: [3040007, 'Invalid Reference Block'],
  tx_duplicate: [3040008, 'Duplicate transaction'],
  tx_not_found: [3040011, 'The transaction can not be found'],
  action_validate_exception: [3050000, 'Action validate exception'],
  account_name_exists_exception: [3050001, 'Account name already exists'],
  eosio_assert_message_exception: [3050003, 'eosio_assert_message assertion failure'],
  account_query_exception: [3060002, 'Account Query Exception'],
  contract_table_query_exception: [3060003, 'Contract Table Query Exception'],
  ram_usage_exceeded: [3080001, 'Account using more than allotted RAM usage'],
  tx_duplicate_sig: [3090001, 'Duplicate signature included'],
  tx_irrelevant_sig: [3090002, 'Irrelevant signature included'],
  unsatisfied_authorization: [
    3090003,
    'Provided keys, permissions, and delays do not satisfy declared authorizations',
  ],
  missing_auth_exception: [3090004, 'Missing required authority'],
  irrelevant_auth_exception: [3090005, 'Irrelevant authority included'],
  unlinkable_min_permission_action: [
    3090008,
    'The action is not allowed to be linked with minimum permission',
  ],
  unknown_block_exception: [3100002, 'Unknown block'],
  assert_exception: [10, 'Assert Exception'],
  exception: [0, 'unspecified'],
} as const satisfies Record<string, readonly [code: number, what: string]>;

/**
 * Because `KINDS` is declared `as const`, this is the union of its literal keys. A new kind
 * therefore needs an entry there before any code can throw it.
 */
export type ErrorKind = keyof typeof KINDS;

/**
 * Holds only the kinds whose HTTP status differs from the default. For the others both readers
 * fall back to 500 and "Internal Service Error", so `expired_tx_exception` gives 500 while
 * `tx_duplicate` gives 409.
 */
const STATUS: Partial<Record<ErrorKind, readonly [status: number, text: string]>> = {
  unknown_block_exception: [400, 'Unknown Block'],
  unsatisfied_authorization: [401, 'UnAuthorized'],
  tx_duplicate: [409, 'Conflict'],
};

/** Thrown when the chain refuses a request or a transaction. */
export class ChainError extends Error {
  /**
   * Code, status and response body are all derived from `kind` when they are read, so they cannot
   * contradict each other.
   */
  constructor(
    readonly kind: ErrorKind,
    message: string,
  ) {
    super(message);
  }

  /**
   * The chain's own number, not the HTTP status: for `tx_duplicate` this is 3040008, while
   * `status` is 409.
   */
  get code(): number {
    return KINDS[this.kind][0];
  }

  get status(): number {
    return STATUS[this.kind]?.[0] ?? 500;
  }

  /** Returns the body of the node's response. Its HTTP status is `status`. */
  toResponseBody() {
    const [code, what] = KINDS[this.kind];
    const detail = (message: string) => ({ message, file: '', line_number: 0, method: '' });
    // The outer `code` repeats the HTTP status, and the inner one is the chain's. After
    // `refuse('no balance')` they are 500 and 3050003, and `details` has two entries, the first
    // with the text "assertion failure with message: no balance".
    return {
      code: this.status,
      message: STATUS[this.kind]?.[1] ?? 'Internal Service Error',
      error: {
        code,
        name: this.kind,
        what,
        details:
          this.kind === 'eosio_assert_message_exception'
            ? [detail(this.message), detail('pending console output: ')]
            : [detail(this.message)],
      },
    };
  }
}

/** Throws the error of a contract that refuses an action. */
export function refuse(message: string): never {
  // The prefix becomes part of the error's `message`, so code that compares messages must expect
  // it.
  throw new ChainError(
    'eosio_assert_message_exception',
    `assertion failure with message: ${message}`,
  );
}

/**
 * Once this returns, TypeScript treats the condition as true, so callers can go on with a narrowed
 * type. Every falsy value refuses the action, including `0`, `0n` and an empty text, not just
 * `false` and `undefined`.
 */
export function check(condition: unknown, message: string): asserts condition {
  if (!condition) refuse(message);
}
