import type { Constants } from '@libs/chain-constants/constants';
import type { HistoryIndexer } from './historyIndexer';
import type { get, patch, post } from './http';
import type { LightApi } from './lightApi';
import type { NodeClient } from './nodeClient';
import type { RequestedActions } from './requestedActions';
import type { TransactionApi } from './transactionApi';

/**
 * The members that the client's operations use. `initialize` replaces them, so operations must not keep them.
 */
export interface ChainClient {
  constants: Constants;
  /** Nodes for everything except histories. */
  rpc: NodeClient;
  /** Nodes that also store the history of accounts. */
  actionsRpc: NodeClient;
  api: TransactionApi;
  /** Decodes actions that the wallet has not created itself, with ABIs from the nodes. */
  requested: RequestedActions;
  /**
   * Creates a client of the history indexers, which some networks do not have. It chooses the fastest one and stays with
   * it, so requests whose responses belong together need the same client.
   */
  createIndexer(): HistoryIndexer | undefined;
  /** A service for balances and keys, which some networks do not have. */
  lightApi?: LightApi;
  get: typeof get;
  post: typeof post;
  patch: typeof patch;
}
