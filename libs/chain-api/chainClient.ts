import type { Constants } from '@libs/chain-constants/constants';
import type { HistoryIndexer } from './historyIndexer';
import type { get, patch, post } from './http';
import type { LightApi } from './lightApi';
import type { NodeClient } from './nodeClient';
import type { RequestedActions } from './requestedActions';
import type { TransactionApi } from './transactionApi';

/** What the client's operations work with. Each reads the members anew, as they may be replaced. */
export interface ChainClient {
  constants: Constants;
  /** Nodes for everything but histories. */
  rpc: NodeClient;
  /** Nodes that also keep the history of accounts. */
  actionsRpc: NodeClient;
  api: TransactionApi;
  /** The nodes' ABIs, for actions that are not the wallet's own. */
  requested: RequestedActions;
  /** Absent while no address is known for them. */
  hyperion?: HistoryIndexer;
  lightApi?: LightApi;
  get: typeof get;
  post: typeof post;
  patch: typeof patch;
}
