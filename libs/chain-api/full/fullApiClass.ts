/*
 * Gathers the functions of this folder into one client object. Each function takes the client as
 * its first parameter, and `bind` supplies this instance, so callers pass just the remaining
 * arguments. The bindings are instance fields: they are set after the constructor of `ApiClass`
 * has run, replace inherited fields of the same name, and cannot be reached through `super` in a
 * subclass.
 */
import { ApiClass, bind } from '../apiClass';
import * as services from '../walletServices';
import * as dappNetwork from './dappNetwork';
import * as fioFees from './fioFees';
import * as fioNode from './fioNode';
import * as fioTables from './fioTables';
import * as kyc from './kyc';
import * as msig from './msig';
import * as msigHistory from './msigHistory';
import * as oracles from './oracles';
import * as permissions from './permissions';
import * as resources from './resources';
import * as rex from './rex';
import * as transactionSettings from './transactionSettings';

/**
 * The client with all operations, including those that no screen uses: KYC, oracles, permissions, resources,
 * FIO, proposals and the DAPP network. The app does not import this folder, so users do not download it.
 */
export class FullApiClass extends ApiClass {
  getChainInfo = bind(this, services.getChainInfo);
  fetchKycCountries = bind(this, kyc.fetchKycCountries);
  /**
   * The promise stays open while an application is pending, so a screen should not block on it.
   */
  checkUserKycStatus = bind(this, kyc.checkUserKycStatus);
  applyForKyc = bind(this, kyc.applyForKyc);

  getNvxOracleData = bind(this, oracles.getNvxOracleData);
  getSpecificOracleData = bind(this, oracles.getSpecificOracleData);
  getAllOracleData = bind(this, oracles.getAllOracleData);
  getAllOracleFeeds = bind(this, oracles.getAllOracleFeeds);

  generateTransactionSettings = bind(this, transactionSettings.generateTransactionSettings);
  getPermissionLinks = bind(this, permissions.getPermissionLinks);
  getRequiredAccounts = bind(this, permissions.getRequiredAccounts);
  getUsersFromKeys = bind(this, permissions.getUsersFromKeys);

  getRentbwState = bind(this, resources.getRentbwState);
  delegatedBandwidth = bind(this, resources.delegatedBandwidth);
  getAccountDelegatedBandwidth = bind(this, resources.getAccountDelegatedBandwidth);
  getAccountResources = bind(this, resources.getAccountResources);
  getRamPriceInEos = bind(this, resources.getRamPriceInEos);
  getCurrentNameBids = bind(this, resources.getCurrentNameBids);
  getEosTopStakes = bind(this, resources.getEosTopStakes);
  getEosTopRams = bind(this, resources.getEosTopRams);
  getRexQueued = bind(this, rex.getRexQueued);
  /**
   * Throws if the table is missing, while `getRexQueued` returns undefined in that case.
   */
  getRexBalance = bind(this, rex.getRexBalance);
  getEosDepositedIntoRex = bind(this, rex.getEosDepositedIntoRex);
  /**
   * An empty pool table is an error here, because there are no neutral figures for a price.
   */
  getRexPool = bind(this, rex.getRexPool);
  getRexCpuLoans = bind(this, rex.getRexCpuLoans);
  getRexNetLoans = bind(this, rex.getRexNetLoans);
  /**
   * Returns 0 for a network without an explorer, but throws if the metric is malformed.
   */
  getRexReturnRate = bind(this, rex.getRexReturnRate);
  getRexPriceChart = bind(this, rex.getRexPriceChart);

  getFIOPublicKey = bind(this, fioTables.getFIOPublicKey);
  getFIOVoter = bind(this, fioTables.getFIOVoter);
  getFIOAddressByName = bind(this, fioTables.getFIOAddressByName);
  getFIODomainByName = bind(this, fioTables.getFIODomainByName);
  getDomains = bind(this, fioTables.getDomains);
  getAddresses = bind(this, fioTables.getAddresses);
  getFIOProducers = bind(this, fioTables.getFIOProducers);
  /**
   * `addFIOFeeToActions` calls the module's function directly, so replacing this field does not
   * change how actions are completed.
   */
  getFIOAddresses = bind(this, fioTables.getFIOAddresses);
  /**
   * Fails as a whole if a table is empty or the site does not respond.
   */
  getFIOSupplyBreakdown = bind(this, fioTables.getFIOSupplyBreakdown);
  getNFTsByFioAddress = bind(this, fioNode.getNFTsByFioAddress);
  /**
   * Gives null on failure, where the list readers give an empty list.
   */
  getFIOBalance = bind(this, fioNode.getFIOBalance);
  getFIODomains = bind(this, fioNode.getFIODomains);
  /**
   * Rejects for a key that the node does not know, so callers need their own handling.
   */
  getFIOAddressesAndDomains = bind(this, fioNode.getFIOAddressesAndDomains);
  getFIOFees = bind(this, fioFees.getFIOFees);
  /**
   * Writes into the `data` of the given actions. The returned array is new, but it holds the same
   * action objects.
   */
  addFIOFeeToActions = bind(this, fioFees.addFIOFeeToActions);

  getAllMsigs = bind(this, msig.getAllMsigs);
  getMsigProposal = bind(this, msig.getMsigProposal);
  getFullMsigProposal = bind(this, msig.getFullMsigProposal);
  getMsigApprovals = bind(this, msig.getMsigApprovals);
  getAccountsMsigProposals = bind(this, msig.getAccountsMsigProposals);
  parsePackedMsigActions = bind(this, msig.parsePackedMsigActions);
  parsePackedMsig = bind(this, msig.parsePackedMsig);
  hyperionGetMsig = bind(this, msigHistory.hyperionGetMsig);

  /**
   * Failures in this group end in an empty object or list, as most networks lack these contracts.
   */
  getDappStats = bind(this, dappNetwork.getDappStats);
  getDspPackages = bind(this, dappNetwork.getDspPackages);
  getDappBalance = bind(this, dappNetwork.getDappBalance);
  getDapphodlBalance = bind(this, dappNetwork.getDapphodlBalance);
  getDappStakes = bind(this, dappNetwork.getDappStakes);
  getDappUnstakes = bind(this, dappNetwork.getDappUnstakes);
  /**
   * Takes an optional lower bound as its second argument, which skips the rows with smaller ids;
   * `getDapphodlUnstakes` reads from the start.
   */
  getDapphodlStakes = bind(this, dappNetwork.getDapphodlStakes);
  getDapphodlUnstakes = bind(this, dappNetwork.getDapphodlUnstakes);
}
