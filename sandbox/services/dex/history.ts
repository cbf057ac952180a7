/*
 * Turns the chain's executed actions into the replies of the exchange's history, either a page of
 * one account's actions or a single transaction with its traces. Both searches format their
 * actions with the same function, so an action has the same trace in both. Many of the receipt and
 * resource fields are constants, because they do not depend on the action.
 */
import { chainTime } from '../../clock';
import type { ExecutedAction } from '../../norvix/actions';
import type { Chain } from '../../norvix/chain';
import { matchesFilter } from '../indexer';
import { Refusal } from '../refusal';
import { queryNumber } from '../routes';

/** Formats an action as the exchange does, with all counters as strings. */
const traceOf = ({ contract, name, authorization, data, sequence }: ExecutedAction) => ({
  action_ordinal: '1',
  creator_action_ordinal: '0',
  receiver: contract,
  receipt: {
    receiver: contract,
    act_digest: '',
    global_sequence: String(sequence),
    recv_sequence: String(sequence),
    auth_sequence: [],
    code_sequence: '1',
    abi_sequence: '1',
  },
  act: { account: contract, name, authorization, data },
  context_free: 'false',
  elapsed: '100',
  console: '',
  account_ram_deltas: [],
  except: '',
  error_code: null,
  return_value: '',
});

export function findActions(chain: Chain, query: URLSearchParams) {
  const account = query.get('account');
  if (!account) throw new Refusal('account is required');
  // A missing bound becomes an infinity, so the comparisons below need no special case. Text that
  // is not a date gives NaN, for which every comparison is false, so no action is found.
  const timeIn = (name: string, fallback: number) => {
    const text = query.get(name);
    return text ? Date.parse(text) : fallback;
  };
  const from = timeIn('date_from', Number.NEGATIVE_INFINITY);
  const to = timeIn('date_to', Number.POSITIVE_INFINITY);
  const firstNumber = queryNumber(query, 'account_seq_from', 0);
  const lastNumber = queryNumber(query, 'account_seq_to', Number.POSITIVE_INFINITY);

  // The numbers are assigned before the filter runs, so they are positions in the account's whole
  // history, starting at 1. If only the third and the fifth action match, they are still numbered
  // 3 and 5.
  const found = chain
    .history(account)
    .map((action, i) => ({ action, number: i + 1 }))
    .filter(
      ({ action, number }) =>
        number >= firstNumber &&
        number <= lastNumber &&
        action.time >= from &&
        action.time <= to &&
        matchesFilter(query.get('contract_filters'), action),
    );
  // This has to happen before the limit is applied: without filters, a history of 250 actions
  // gives numbers 250 down to 151 by default. The filter has made a new array, so reversing it in
  // place does not touch the chain's history.
  if (query.get('direction') !== 'asc') found.reverse();
  return {
    sync: 1,
    last_irreversible_block_num: chain.head,
    data: found.slice(0, queryNumber(query, 'limit', 100)).map(({ action, number }) => ({
      block_num: action.block,
      block_time: chainTime(action.time),
      trx_id: action.transaction,
      account_action_seq: number,
      global_action_seq: action.sequence,
      action_trace: traceOf(action),
      irreversible: true,
    })),
  };
}

/**
 * The block and the time are taken from the first action and stand for the whole transaction. An
 * id without actions is answered with null data and not with an error.
 */
export function findTransaction(chain: Chain, trx_id: string) {
  const actions = chain.actionsOf(trx_id);
  const [first] = actions;
  if (!first) return { data: null };
  const block_num = String(first.block);
  const block_time = chainTime(first.time);
  const partial = {
    expiration: { utc_seconds: '0' },
    ref_block_num: '0',
    ref_block_prefix: '0',
    max_net_usage_words: '0',
    max_cpu_usage_ms: '0',
    delay_sec: '0',
    transaction_extensions: [],
    context_free_data: [],
    signatures: chain.signedTransaction(trx_id)?.signatures ?? [],
  };
  const transactionTrace = {
    id: trx_id,
    status: 'executed',
    cpu_usage_us: '200',
    net_usage_words: '16',
    elapsed: '200',
    net_usage: '128',
    scheduled: 'false',
    account_ram_delta: null,
    except: '',
    error_code: null,
    failed_dtrx_trace: [],
    partial,
    action_traces: actions.map(traceOf),
  };
  const trace = { block_num, block_timestamp: block_time, trace: transactionTrace };
  const block = { seq: block_num, block_num, block_time };
  return { data: { ...block, trx_id, trace, irreversible: true } };
}
