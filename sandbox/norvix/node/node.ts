/*
 * Maps the paths of a node's HTTP API to functions and turns their results or refusals into
 * replies. A call goes from a service's `handle` through `callNode` to `respond`, which finds the
 * endpoint, wraps the body in a `NodeRequest` and chooses the status. Endpoints therefore just
 * return data or throw a `ChainError`. Each service picks its chain anew for every call, so a lag
 * that a test sets takes effect at once.
 */
import { Reply } from '../../reply';
import type { Service } from '../../service';
import type { Chain } from '../chain';
import { ChainError } from '../errors';
import type { NetworkName } from '../genesis';
import { type PackedTransaction, pushTransaction } from '../transactions';
import {
  getAbi,
  getAccount,
  getAccountsByAuthorizers,
  getControlledAccounts,
  getRawAbi,
  getRequiredKeys,
} from './accounts';
import { getBlock, getInfo } from './blocks';
import { getActions, getTransaction, toPushResponse } from './history';
import { type Endpoints, NodeRequest } from './nodeRequest';
import { getCurrencyBalance, getCurrencyStats, getTableByScope, getTableRows } from './tables';

/**
 * Both push paths must use this same function, because `respond` compares the endpoint with it to
 * choose the status 202.
 */
const push = (chain: Chain, { body }: NodeRequest) =>
  toPushResponse(pushTransaction(chain, body as unknown as PackedTransaction));

const ENDPOINTS: Endpoints<Chain> = {
  '/v1/chain/get_info': getInfo,
  '/v1/chain/get_block': getBlock,
  '/v1/chain/get_account': getAccount,
  '/v1/chain/get_abi': getAbi,
  '/v1/chain/get_raw_abi': getRawAbi,
  '/v1/chain/get_accounts_by_authorizers': getAccountsByAuthorizers,
  '/v1/chain/get_required_keys': getRequiredKeys,
  '/v1/chain/get_table_rows': getTableRows,
  '/v1/chain/get_table_by_scope': getTableByScope,
  '/v1/chain/get_currency_balance': getCurrencyBalance,
  '/v1/chain/get_currency_stats': getCurrencyStats,
  '/v1/chain/get_scheduled_transactions': () => ({ transactions: [], more: '' }),
  '/v1/chain/push_transaction': push,
  '/v1/chain/send_transaction': push,
  '/v1/history/get_actions': getActions,
  '/v1/history/get_transaction': getTransaction,
  '/v1/history/get_controlled_accounts': getControlledAccounts,
};

/** Handles a call as a node of the network does. */
export const callNode = (chain: Chain, path: string, body: unknown): Reply =>
  respond(ENDPOINTS, chain, path, body);

/**
 * The type of `chain` is left open, so another set of endpoints can use this with a state of its
 * own.
 */
export function respond<C>(endpoints: Endpoints<C>, chain: C, path: string, body: unknown): Reply {
  const endpoint = endpoints[path];
  if (!endpoint) {
    const details = [{ message: 'Unknown Endpoint', file: '', line_number: 0, method: '' }];
    const error = { code: 0, name: 'exception', what: 'unspecified', details };
    return new Reply(404, { code: 404, message: 'Not Found', error });
  }
  try {
    const result = endpoint(chain, new NodeRequest(body));
    // An endpoint that needs its own status can return a finished `Reply`, which is passed on
    // unchanged.
    if (result instanceof Reply) return result;
    return new Reply(endpoint === push ? 202 : 200, result);
  } catch (error) {
    // Only refusals by the chain become replies. Any other error is thrown on, so that a bug in
    // the sandbox does not look like an answer from a node.
    if (error instanceof ChainError) return new Reply(error.status, error.toResponseBody());
    throw error;
  }
}

const NETWORKS: NetworkName[] = ['norvix', 'norvix-test'];

/** The nodes of each network. They share one chain, but each can fail or lag on its own. */
export const nodeServices: Service[] = NETWORKS.flatMap((network) =>
  [1, 2, 3, 4, 5].map((number) => {
    // The operation `norvix.lag` builds the same name, for example "norvix/node3", as its key in
    // `laggingNodes`. If the two differed, the lag would have no effect.
    const name = `${network}/node${number}`;
    return {
      name,
      // A node without an entry in `laggingNodes` reads the network's shared chain directly.
      handle: ({ path, body, world }) =>
        callNode(world.laggingNodes.get(name)?.catchUp() ?? world.norvix[network], path, body),
    };
  }),
);
