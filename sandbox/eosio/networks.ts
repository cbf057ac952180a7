import type { Clock } from '../clock';
import type { Chain } from '../norvix/chain';
import { eosContracts } from './eos';
import { fioContracts } from './fio';
import { createReadOnlyChain } from './readOnlyChain';

const CONTRACTS = { eos: eosContracts, fio: fioContracts, 'fio-test': fioContracts };

export type OtherNetwork = keyof typeof CONTRACTS;

export const OTHER_NETWORKS = Object.keys(CONTRACTS) as OtherNetwork[];

/** The networks of the EOSIO family other than Norvix. Each is created at its first use. */
export class OtherNetworks {
  private readonly chains: Partial<Record<OtherNetwork, Chain<OtherNetwork>>> = {};

  constructor(private readonly clock: Clock) {}

  get(name: OtherNetwork): Chain<OtherNetwork> {
    this.chains[name] ??= createReadOnlyChain(name, this.clock.now, CONTRACTS[name]);
    return this.chains[name];
  }
}
