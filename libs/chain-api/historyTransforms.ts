import { isObject } from '@libs/http/isObject';
import { readRows } from '@libs/http/rows';
import type { IndexedAction } from './historyIndexer';

export interface Act {
  account: string;
  name: string;
  authorization?: { actor: string; permission: string }[];
  data: Record<string, unknown>;
}

/**
 * An action in the common format of all history sources. The data of a transfer contain `amount`, a decimal
 * string, and `symbol`.
 */
export interface HistoryAction {
  action_trace: { act: Act; trx_id: string; '@timestamp': string };
  trx_id: string;
  /** The time of the block in UTC, without a time zone. */
  '@timestamp': string;
  block_num?: number;
}

export interface HistoryActions {
  actions: HistoryAction[];
}

export interface HistoryTransaction extends HistoryActions {
  trx_id: string;
}

/** An action as nodes ("native") and the history service of the exchange ("dex") return it. */
interface TracedAction {
  block_num: number;
  block_time: string;
  trx_id?: string;
  action_trace: { act: Act; trx_id?: string };
}

export interface NativeActions {
  actions: TracedAction[];
}

export interface NativeTransaction {
  id: string;
  block_num: number;
  block_time: string;
  traces: { act: Act }[];
}

export interface DexActions {
  data?: TracedAction[];
}

export interface DexTransaction {
  trx_id: string;
  block_num: string | number;
  block_time: string;
  trace: { trace: { action_traces: { act: Act }[] } };
}

export interface ScheduledTransaction {
  trx_id: string;
  published: string;
  /** This is a hexadecimal string if the node could not decode the transaction. */
  transaction?: { actions?: Act[] } | string;
}

/** The response to a dfuse search. The only member of `data` is named after the query. */
export interface DfuseActions {
  data?: Record<string, { results?: DfuseResult[] } | null>;
}

interface DfuseResult {
  trace: {
    id: string;
    block: { num: number; timestamp: string };
    matchingActions: { account: string; name: string; json: Record<string, unknown> }[];
  };
}

interface Origin {
  trx_id: string;
  time: string;
  block_num?: number;
}

/**
 * Adds `amount` and `symbol`, the two parts of the quantity, to the data of a transfer. In data without a
 * quantity, only an amount is changed: it becomes a string.
 */
function withAmount(data: Act['data']): Act['data'] {
  if (!isObject(data)) return data;
  const { quantity } = data;
  const [amount, symbol] = typeof quantity === 'string' ? quantity.split(' ') : [];
  if (amount && symbol) return { ...data, amount, symbol };
  return data.amount === undefined ? data : { ...data, amount: String(data.amount) };
}

function historyAction(act: Act, { trx_id, time, block_num }: Origin): HistoryAction {
  const origin = { trx_id, '@timestamp': time };
  const action_trace = { act: { ...act, data: withAmount(act.data) }, ...origin };
  return { action_trace, ...origin, block_num };
}

const fromIndexedAction = ({ act, trx_id, block_num, ...rest }: IndexedAction): HistoryAction =>
  historyAction(act, { trx_id, time: rest['@timestamp'], block_num });

const fromTracedAction = ({ action_trace: trace, trx_id, block_num, block_time }: TracedAction) =>
  historyAction(trace.act, { trx_id: trx_id ?? trace.trx_id ?? '', time: block_time, block_num });

export const hyperionTransformGetActions = (response: {
  actions: IndexedAction[];
}): HistoryActions => ({ ...response, actions: readRows(response.actions, fromIndexedAction) });

export const nativeTransformGetActions = ({ actions }: NativeActions): HistoryActions => ({
  actions: actions.map(fromTracedAction),
});

export const dexTransformGetActions = ({ data = [] }: DexActions): HistoryActions => ({
  actions: data.map(fromTracedAction),
});

export function dfuseTransformGetActions({ data = {} }: DfuseActions): HistoryActions {
  const results = Object.values(data).flatMap((search) => search?.results ?? []);
  const actions = results.flatMap(({ trace: { id, block, matchingActions } }) =>
    matchingActions.map(({ account, name, json }) => {
      const origin = { trx_id: id, time: block.timestamp, block_num: block.num };
      return historyAction({ account, name, data: json }, origin);
    }),
  );
  return { actions };
}

export const hyperionTransformTransaction = (response: {
  trx_id: string;
  actions: IndexedAction[];
}): HistoryTransaction => ({ ...response, actions: response.actions.map(fromIndexedAction) });

export function historyTransformTransaction(response: NativeTransaction): HistoryTransaction {
  const { id: trx_id, block_num, block_time: time, traces } = response;
  return {
    trx_id,
    actions: traces.map(({ act }) => historyAction(act, { trx_id, time, block_num })),
  };
}

export function dexTransformTransaction(response: DexTransaction): HistoryTransaction {
  const { trx_id, block_time: time, trace } = response;
  const origin = { trx_id, time, block_num: Number(response.block_num) };
  const actions = trace.trace.action_traces.map(({ act }) => historyAction(act, origin));
  return { trx_id, actions };
}

export function historyTransformDeferredTransaction(row: ScheduledTransaction): HistoryTransaction {
  const { trx_id, published: time, transaction } = row;
  const actions = typeof transaction === 'object' ? (transaction.actions ?? []) : [];
  return { trx_id, actions: actions.map((act) => historyAction(act, { trx_id, time })) };
}
