/*
 * Defines zod schemas for the history service: transaction traces, the actions and transfers taken
 * from them, and the requests that search for these. The schemas are nested from the inside out,
 * with receipts and acts inside action traces, and those inside transaction traces, so inner
 * constants must be declared first. Search bounds stay text after parsing, while `limit` becomes a
 * number.
 */
import { z } from 'zod';
import { accountRamDeltaParser, authorizationParser } from './chainSchemas';
import { createLimit, sortDirectionEnum, syncedResponse, textListParser } from './dexFields';

// The schemas of the exchange's history service, in which most numbers and times are strings.

const string = z.string();
/**
 * Accepts an empty string as well as an absent value, so readers have to tell the two apart.
 */
const optionalString = string.optional();

export const historyPartialParser = z.object({
  expiration: z.object({ utc_seconds: string }),
  ref_block_num: string,
  ref_block_prefix: string,
  max_net_usage_words: string,
  max_cpu_usage_ms: string,
  delay_sec: string,
  transaction_extensions: z.array(z.unknown()),
  signatures: z.array(string),
  context_free_data: z.array(z.unknown()),
});

/**
 * `data` can have any form, so its type must be narrowed before use.
 */
export const actParser = z.object({
  account: string,
  name: string,
  authorization: z.array(authorizationParser),
  data: z.unknown(),
});

/**
 * Sequence numbers stay text, which keeps all their digits; a JavaScript number would round
 * integers above 2^53.
 */
export const receiptParser = z.object({
  receiver: string,
  act_digest: string,
  global_sequence: string,
  recv_sequence: string,
  auth_sequence: z.array(z.object({ account: string, sequence: string })),
  code_sequence: string,
  abi_sequence: string,
});

/**
 * `context_free` is text, so a simple truth test would also accept "false". `error_code` may be
 * null, but its key must be present.
 */
export const actionTraceParser = z.object({
  action_ordinal: string,
  creator_action_ordinal: string,
  receipt: receiptParser,
  receiver: string,
  act: actParser,
  context_free: string,
  elapsed: string,
  console: string,
  account_ram_deltas: z.array(accountRamDeltaParser),
  except: string,
  error_code: string.nullable(),
  return_value: string,
});

/**
 * `account_ram_delta` may be null here, while the similarly named list in an action trace may not.
 */
export const traceParser = z.object({
  id: string,
  status: string,
  cpu_usage_us: string,
  net_usage_words: string,
  elapsed: string,
  net_usage: string,
  scheduled: string,
  action_traces: z.array(actionTraceParser),
  account_ram_delta: z.array(accountRamDeltaParser).nullable(),
  except: string,
  error_code: string.nullable(),
  failed_dtrx_trace: z.array(z.unknown()),
  partial: historyPartialParser,
});

export const chronicleTransactionParser = z.object({
  block_num: string,
  block_timestamp: string,
  trace: traceParser,
});

/**
 * `trace` holds a block's details around the actual trace, so the actions are found at
 * `trace.trace.action_traces`.
 */
export const historyTransactionParser = z.object({
  seq: string,
  block_num: string,
  block_time: string,
  trx_id: string,
  trace: chronicleTransactionParser,
  irreversible: z.boolean(),
});

/**
 * Leaves `trace` unchecked and has no `irreversible`, so a row must be completed before it fits
 * `historyTransactionParser`.
 */
export const dbHistoryTransactionParser = z.object({
  seq: string,
  block_num: string,
  block_time: string,
  trx_id: string,
  trace: z.unknown(),
});

/**
 * `data` may be null and must be checked before its trace is read.
 */
export const getHistoryTransactionResponseParser = z.object({
  data: historyTransactionParser.nullable(),
});

/**
 * An empty account gives the message below. A missing one already fails as a wrong type, with
 * zod's own message.
 */
export const getHistoryActionsParser = z.object({
  account: string.min(1, 'account is required'),
  contract_filters: textListParser,
  account_seq_from: optionalString,
  account_seq_to: optionalString,
  date_from: optionalString,
  date_to: optionalString,
  direction: sortDirectionEnum.optional(),
  limit: createLimit(100, 250),
});

/**
 * Block and sequence numbers are real numbers here, although the receipt inside `action_trace` has
 * its sequences as text.
 */
export const historyActionParser = z.object({
  block_num: z.number(),
  block_time: string,
  trx_id: string,
  account_action_seq: z.number(),
  global_action_seq: z.number(),
  action_trace: actionTraceParser,
  irreversible: z.boolean(),
});

export const getHistoryActionsResponseParser = syncedResponse({
  last_irreversible_block_num: z.number(),
  data: z.array(historyActionParser),
});

/**
 * No field is required: `{}` becomes a request with just a limit of 100. Amounts are text, so "10"
 * and "9" must be converted before they are compared.
 */
export const getHistoryTransfersParser = z.object({
  transfer_from: optionalString,
  transfer_to: optionalString,
  contract: optionalString,
  symbol: optionalString,
  amount_precision: optionalString,
  amount_min: optionalString,
  amount_max: optionalString,
  date_from: optionalString,
  date_to: optionalString,
  global_seq_from: optionalString,
  global_seq_to: optionalString,
  direction: sortDirectionEnum.optional(),
  limit: createLimit(100, 250),
});

/** A transfer has the same fields as an action. */
export const historyTransferParser = historyActionParser;

export const getHistoryTransfersResponseParser = syncedResponse({
  last_irreversible_block_num: z.number(),
  data: z.array(historyTransferParser),
});
