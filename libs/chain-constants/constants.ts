import {
  type CommonConstants,
  type ContractConstants,
  DEFAULT_CHAIN,
  getCommonConstants,
  getContractConstants,
} from './contracts';
import { type NetworkConstants, networkConstants } from './networks';

type ConstantFields = NetworkConstants & ContractConstants & CommonConstants;

export interface Constants extends ConstantFields {}

/**
 * The constants of the selected network, which the chain client reads at each call. If the user switches to a
 * network that lacks a field, the field keeps its old value. Between the two Norvix networks, this concerns
 * only `NFTS_ENABLED`, which the wallet does not read.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: `initialize` sets the fields, and is called before any of them is read.
export class Constants {
  readonly #findNetwork: (key: string) => NetworkConstants | undefined;

  constructor(findNetwork = networkConstants) {
    this.#findNetwork = findNetwork;
  }

  /** Selects a network. An unknown name selects "eos". */
  initialize(chainName?: string): void {
    const key = chainName && this.#findNetwork(chainName) ? chainName : DEFAULT_CHAIN;
    this.setNetwork(key);
    this.setCommon(key);
  }

  setNetwork(chainName: string): void {
    const network = this.#findNetwork(chainName);
    if (!network) throw new Error(`There are no constants for the network "${chainName}".`);
    this.setConstants(network);
    this.setContract(chainName, network.SYSTEM_DOMAIN);
  }

  setCommon(chainName: string): void {
    this.setConstants(getCommonConstants(chainName));
  }

  setContract(chainName: string, systemDomain?: string): void {
    this.setConstants(getContractConstants(chainName, systemDomain));
  }

  setConstants(fields: Partial<ConstantFields>): void {
    Object.assign(this, fields);
  }
}

/**
 * The constants of the network that was selected last. Code that must stay on one network has its own
 * instance.
 */
export const constants = new Constants();
