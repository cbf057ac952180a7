import { z } from 'zod';
import { accountRamDeltaParser, authorizationParser } from './chainSchemas';
import { createLimit, sortDirectionEnum, syncedResponse, textListParser } from './dexFields';

// Transactions in the format of the DEX's history service, where counters and times are strings.

const text = z.string();
const optionalText = text.optional();

export const historyPartialParser = z.object({
  expiration: z.object({ utc_seconds: text }),
  ref_block_num: text,
  ref_block_prefix: text,
  max_net_usage_words: text,
  max_cpu_usage_ms: text,
  delay_sec: text,
  transaction_extensions: z.array(z.unknown()),
  signatures: z.array(text),
  context_free_data: z.array(z.unknown()),
});

export const actParser = z.object({
  account: text,
  name: text,
  authorization: z.array(authorizationParser),
  data: z.unknown(),
});

export const receiptParser = z.object({
  receiver: text,
  act_digest: text,
  global_sequence: text,
  recv_sequence: text,
  auth_sequence: z.array(z.object({ account: text, sequence: text })),
  code_sequence: text,
  abi_sequence: text,
});

export const actionTraceParser = z.object({
  action_ordinal: text,
  creator_action_ordinal: text,
  receipt: receiptParser,
  receiver: text,
  act: actParser,
  context_free: text,
  elapsed: text,
  console: text,
  account_ram_deltas: z.array(accountRamDeltaParser),
  except: text,
  error_code: text.nullable(),
  return_value: text,
});

export const traceParser = z.object({
  id: text,
  status: text,
  cpu_usage_us: text,
  net_usage_words: text,
  elapsed: text,
  net_usage: text,
  scheduled: text,
  action_traces: z.array(actionTraceParser),
  account_ram_delta: z.array(accountRamDeltaParser).nullable(),
  except: text,
  error_code: text.nullable(),
  failed_dtrx_trace: z.array(z.unknown()),
  partial: historyPartialParser,
});

export const chronicleTransactionParser = z.object({
  block_num: text,
  block_timestamp: text,
  trace: traceParser,
});

export const historyTransactionParser = z.object({
  seq: text,
  block_num: text,
  block_time: text,
  trx_id: text,
  trace: chronicleTransactionParser,
  irreversible: z.boolean(),
});

export const dbHistoryTransactionParser = z.object({
  seq: text,
  block_num: text,
  block_time: text,
  trx_id: text,
  trace: z.unknown(),
});

export const getHistoryTransactionResponseParser = z.object({
  data: historyTransactionParser.nullable(),
});

export const getHistoryActionsParser = z.object({
  account: text.min(1, 'account is required'),
  contract_filters: textListParser,
  account_seq_from: optionalText,
  account_seq_to: optionalText,
  date_from: optionalText,
  date_to: optionalText,
  direction: sortDirectionEnum.optional(),
  limit: createLimit(100, 250),
});

export const historyActionParser = z.object({
  block_num: z.number(),
  block_time: text,
  trx_id: text,
  account_action_seq: z.number(),
  global_action_seq: z.number(),
  action_trace: actionTraceParser,
  irreversible: z.boolean(),
});

export const getHistoryActionsResponseParser = syncedResponse({
  last_irreversible_block_num: z.number(),
  data: z.array(historyActionParser),
});

export const getHistoryTransfersParser = z.object({
  transfer_from: optionalText,
  transfer_to: optionalText,
  contract: optionalText,
  symbol: optionalText,
  amount_precision: optionalText,
  amount_min: optionalText,
  amount_max: optionalText,
  date_from: optionalText,
  date_to: optionalText,
  global_seq_from: optionalText,
  global_seq_to: optionalText,
  direction: sortDirectionEnum.optional(),
  limit: createLimit(100, 250),
});

/** The row of a transfer has the fields of an action. */
export const historyTransferParser = historyActionParser;

export const getHistoryTransfersResponseParser = syncedResponse({
  last_irreversible_block_num: z.number(),
  data: z.array(historyTransferParser),
});
