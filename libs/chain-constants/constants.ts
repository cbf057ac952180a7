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
 * The constants of one network as flat fields, which the chain client reads at each call.
 *
 * A field that the next network lacks keeps its value, so a client that must stay on its network needs an
 * instance of its own.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: `initialize` fills the fields, and every holder calls it before it reads one.
export class Constants {
  readonly #rowOf: (key: string) => NetworkConstants | undefined;

  constructor(rowOf = networkConstants) {
    this.#rowOf = rowOf;
  }

  /** Selects a network. A name without constants selects "eos". */
  initialize(chainName?: string): void {
    const key = chainName && this.#rowOf(chainName) ? chainName : DEFAULT_CHAIN;
    this.setNetwork(key);
    this.setCommon(key);
  }

  setNetwork(chainName: string): void {
    const row = this.#rowOf(chainName);
    if (!row) throw new Error(`There are no constants for the network "${chainName}".`);
    this.setConstants(row);
    this.setContract(chainName, row.SYSTEM_DOMAIN);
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
 * This instance follows the network that was selected last. Code for a single network has its own instance.
 */
export const constants = new Constants();
