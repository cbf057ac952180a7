import { clientNetworkConstants } from '@libs/chain-constants/clientNetworks';
import { Constants } from '@libs/chain-constants/constants';
import * as accounts from './accounts';
import * as actions from './actions';
import * as balances from './balances';
import type { ChainClient } from './chainClient';
import { HistoryIndexer } from './historyIndexer';
import { get, http, patch, post } from './http';
import * as keyAccounts from './keyAccounts';
import { LightApi } from './lightApi';
import { NodeClient } from './nodeClient';
import * as producers from './producers';
import * as profiles from './profiles';
import { RequestedActions } from './requestedActions';
import * as staking from './staking';
import { TransactionApi } from './transactionApi';
import * as services from './walletServices';

/** URLs that replace those of the constants. */
export interface Endpoints {
  rpcEndpoints?: string[];
  actionsRpcEndpoints?: string[];
  lightEndpoint?: string;
  hyperionEndpoints?: string[];
}

export type KycStatus = keyof typeof KycStatus;
export const KycStatus = {
  FAILED: 'FAILED',
  UNSUBMITTED: 'UNSUBMITTED',
  PENDING: 'PENDING',
  PASSED: 'PASSED',
} as const;

/**
 * The client of one network of the EOSIO family and of the wallet's own web services. If it is created
 * without a name, `initialize` must be called first. Every user downloads this class, so operations that no
 * screen uses belong in `FullApiClass`.
 */
export class ApiClass implements ChainClient {
  constants!: Constants;
  rpc!: NodeClient;
  actionsRpc!: NodeClient;
  api!: TransactionApi;
  requested!: RequestedActions;
  lightApi?: LightApi;
  isInitialized = false;
  private indexers: string[] = [];

  constructor(chainName?: string) {
    if (!chainName) return;
    const constants = new Constants(clientNetworkConstants);
    constants.initialize(chainName);
    this.initialize(constants);
  }

  /**
   * Creates new clients. The signature provider must be set again afterwards. `lightApi` and the indexers stay as
   * they are if there is no URL for them.
   */
  initialize(constants: Constants, endpoints: Endpoints = {}): void {
    const { CHAIN, CHAIN_ID, LIGHT_API, HYPERION_URL } = constants;
    const nodes = nodeList(endpoints.rpcEndpoints) ?? constants.DEFAULT_ENDPOINTS;
    const actionNodes = nodeList(endpoints.actionsRpcEndpoints) ?? constants.ACTIONS_ENDPOINTS;
    const lightApi = endpoints.lightEndpoint || LIGHT_API;
    const indexers = nodeList(endpoints.hyperionEndpoints) ?? (HYPERION_URL ? [HYPERION_URL] : []);

    this.constants = constants;
    this.rpc = new NodeClient(nodes, {
      chainId: CHAIN_ID,
      maxSecondsApart: constants.MAX_RPC_SYNC_SECONDS_BEHIND,
    });
    this.actionsRpc = new NodeClient(actionNodes);
    this.api = new TransactionApi(this.rpc, CHAIN_ID);
    this.requested = new RequestedActions(this.rpc);
    if (lightApi) this.lightApi = new LightApi(lightApi, keyAccounts.lightApiChain(CHAIN));
    if (indexers.length > 0) this.indexers = indexers;
    this.isInitialized = true;
  }

  createIndexer = (): HistoryIndexer | undefined => {
    const [first, ...others] = this.indexers;
    return first ? new HistoryIndexer([first, ...others]) : undefined;
  };

  http = http;
  get = get;
  post = post;
  patch = patch;

  getTokenPrices = bind(this, services.getTokenPrices);
  getWithdrawalFee = bind(this, services.getWithdrawalFee);
  currentLocation = bind(this, services.currentLocation);
  getAvailableFeatures = bind(this, services.getAvailableFeatures);
  createAccount = bind(this, services.createAccount);
  loginAccount = bind(this, services.loginAccount);
  loginAccountV3 = bind(this, services.loginAccountV3);
  isTermsOfServiceAccepted = bind(this, services.isTermsOfServiceAccepted);
  acceptTermsOfService = bind(this, services.acceptTermsOfService);
  otcQuote = bind(this, services.otcQuote);
  otcOrder = bind(this, services.otcOrder);
  generateAddress = bind(this, services.generateAddress);
  deleteAddress = bind(this, services.deleteAddress);
  withdrawTavro = bind(this, services.withdrawTavro);
  withdrawalHistoryTavro = bind(this, services.withdrawalHistoryTavro);

  getAccount = bind(this, accounts.getAccount);
  searchAccount = bind(this, accounts.searchAccount);
  getGravatar = bind(this, accounts.getGravatar);
  getParent = bind(this, accounts.getParent);
  getAccountLightData = bind(this, accounts.getAccountLightData);
  getControlledAccounts = bind(this, accounts.getControlledAccounts);

  dfuseGetKeyAccounts = bind(this, keyAccounts.dfuseGetKeyAccounts);
  nativeGetKeyAccounts = bind(this, keyAccounts.nativeGetKeyAccounts);
  hyperionGetKeyAccounts = bind(this, keyAccounts.hyperionGetKeyAccounts);
  lightGetKeyAccounts = bind(this, keyAccounts.lightGetKeyAccounts);
  getKeyAccountsByType = bind(this, keyAccounts.getKeyAccountsByType);
  getKeyAccounts = bind(this, keyAccounts.getKeyAccounts);
  getKeyAccountsForAllChains = bind(this, keyAccounts.getKeyAccountsForAllChains);

  getEosBalance = bind(this, balances.getEosBalance);
  getTokenBalance = bind(this, balances.getTokenBalance);
  getAccountTokens = bind(this, balances.getAccountTokens);
  lightGetTokens = bind(this, balances.lightGetTokens);
  hyperionGetTokensForAccount = bind(this, balances.hyperionGetTokensForAccount);
  getTokenSupply = bind(this, balances.getTokenSupply);

  getActions = bind(this, actions.getActions);
  getActionsFromNative = bind(this, actions.getActionsFromNative);
  getActionsFromDfuse = bind(this, actions.getActionsFromDfuse);
  getActionsFromHyperion = bind(this, actions.getActionsFromHyperion);
  getActionsFromDex = bind(this, actions.getActionsFromDex);
  getHistoryTransaction = bind(this, actions.getHistoryTransaction);
  getDeferredTransaction = bind(this, actions.getDeferredTransaction);
  getHyperionTransaction = bind(this, actions.getHyperionTransaction);
  getDexTransaction = bind(this, actions.getDexTransaction);

  getNvxTotalStakedAndApr = bind(this, staking.getNvxTotalStakedAndApr);
  getNvxVoter = bind(this, staking.getNvxVoter);
  getNvxAccountStakes = bind(this, staking.getNvxAccountStakes);
  getNvxAccountRefund = bind(this, staking.getNvxAccountRefund);
  getNvxLongstakePlans = bind(this, staking.getNvxLongstakePlans);
  getNvxLongstakeStakes = bind(this, staking.getNvxLongstakeStakes);

  getNorvixAvatars = bind(this, profiles.getNorvixAvatars);
  getNorvixAvatar = bind(this, profiles.getNorvixAvatar);

  getVoter = bind(this, producers.getVoter);
  getProxies = bind(this, producers.getProxies);
  getVoters = bind(this, producers.getVoters);
  calculateVoteWeight = bind(this, producers.calculateVoteWeight);
  weightedVoteToNumber = bind(this, producers.weightedVoteToNumber);
  getProxyData = bind(this, producers.getProxyData);
  getProducers = bind(this, producers.getProducers);
  getProducersLocal = bind(this, producers.getProducersLocal);
  getChainTable = bind(this, producers.getChainTable);
}

/**
 * Returns a list of node URLs, or undefined if it is empty.
 *
 * @throws if the list is invalid. It can come from the web document that lists the network's services.
 */
function nodeList(nodes?: string[]): string[] | undefined {
  if (!nodes) return undefined;
  const isList = Array.isArray(nodes) && nodes.every((node) => /^https?:/.test(node));
  if (!isList) throw new Error('The list of nodes cannot be read');
  return nodes.length > 0 ? nodes : undefined;
}

/** Returns the operation as a method of the client, which becomes its first argument. */
export function bind<A extends unknown[], R>(
  client: ChainClient,
  operation: (client: ChainClient, ...args: A) => R,
): (...args: A) => R {
  return (...args) => operation(client, ...args);
}
