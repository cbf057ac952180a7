import { chainTime } from '../../clock';
import type { ExecutedAction } from '../actions';
import type { Chain, Receipt } from '../chain';
import { ChainError } from '../errors';
import { sha256 } from '../signatures';
import type { NodeRequest } from './nodeRequest';

/** Formats an action as nodes do. `receiver` is its contract or an account that was notified of it. */
function traceOf(action: ExecutedAction, receiver = action.contract) {
  const { contract, name, data, authorization, transaction, block, time, sequence } = action;
  const act_digest = Buffer.from(sha256(JSON.stringify([contract, name, data]))).toString('hex');
  return {
    receipt: { receiver, act_digest, global_sequence: sequence },
    receiver,
    act: { account: contract, name, authorization, data },
    context_free: false,
    elapsed: 100,
    console: '',
    trx_id: transaction,
    block_num: block,
    block_time: chainTime(time),
    producer_block_id: null,
    account_ram_deltas: [],
    except: null,
    error_code: null,
  };
}

/** Returns a node's response to a transaction that it has just executed. */
export function toPushResponse({ id, block, time, actions }: Receipt) {
  return {
    transaction_id: id,
    processed: {
      id,
      block_num: block,
      block_time: chainTime(time),
      producer_block_id: null,
      receipt: { status: 'executed', cpu_usage_us: 200, net_usage_words: 16 },
      elapsed: 200,
      net_usage: 128,
      scheduled: false,
      action_traces: actions.flatMap((action) =>
        action.receivers.map((receiver) => traceOf(action, receiver)),
      ),
      account_ram_delta: null,
      except: null,
      error_code: null,
    },
  };
}

/**
 * Returns a part of an account's history. `pos` is an action's position, and -1 means the newest one. If
 * `offset` is negative, the response has that many actions up to `pos`. Otherwise it has the action at
 * `pos` and `offset` newer ones.
 */
export function getActions(chain: Chain, request: NodeRequest) {
  const account = request.string('account_name');
  const history = chain.history(account);
  const pos = Number(request.body.pos ?? -1);
  const offset = Number(request.body.offset ?? -20);
  const start = pos < 0 ? history.length + pos : pos;
  const [first, last] = offset < 0 ? [start + offset + 1, start] : [start, start + offset];
  const from = Math.max(0, first);
  return {
    actions: history.slice(from, last + 1).map((action, i) => ({
      global_action_seq: action.sequence,
      account_action_seq: from + i,
      block_num: action.block,
      block_time: chainTime(action.time),
      action_trace: traceOf(action, account),
    })),
    last_irreversible_block: chain.head,
  };
}

export function getTransaction(chain: Chain, request: NodeRequest) {
  const id = request.string('id');
  const actions = chain.actionsOf(id);
  const first = actions[0];
  if (!first) throw new ChainError('tx_not_found', `Transaction ${id} not found in history`);
  const signed = chain.signedTransaction(id);
  return {
    id,
    trx: signed ? { trx: { ...signed.transaction.toJSON(), signatures: signed.signatures } } : null,
    block_time: chainTime(first.time),
    block_num: first.block,
    last_irreversible_block: chain.head,
    traces: actions.map((action) => traceOf(action)),
  };
}
