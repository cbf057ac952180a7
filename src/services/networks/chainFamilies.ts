/*
 * Sorts network names into families by looking them up in the lists of chain names, and narrows
 * the type of a name that is found. The same checks decide which networks a build can open and
 * reject a name that does not fit the selected family.
 */
import { target } from '@/platform/target';
import {
  EBlockchains,
  EVM_CHAINS,
  type EvmChainName,
  NORVIX_CHAINS,
  type NorvixChainName,
  TAVRO_CHAINS,
  TAVRO_L2_CHAINS,
  type TavroChainName,
} from '@/types/chains';

/**
 * A list typed with literal names would not accept an arbitrary string in `includes`, so it is
 * widened here.
 */
const includes = (chains: readonly string[], name: string) => chains.includes(name);

export const isNorvixChain = (name: string): name is NorvixChainName =>
  includes(NORVIX_CHAINS, name);
export const isTavroChain = (name: string): name is TavroChainName => includes(TAVRO_CHAINS, name);
/** Tavro L2 is an EVM network too. */
export const isEVMChain = (name: string): name is EvmChainName => includes(EVM_CHAINS, name);
export const isTavroL2Chain = (name: string): name is 'tavrol2' | 'tavrol2-test' =>
  includes(TAVRO_L2_CHAINS, name);

/**
 * As a `Record` over the enum, this does not compile until a new family has its check.
 */
const isOfFamily: Record<EBlockchains, (name: string) => boolean> = {
  [EBlockchains.TAVRO]: isTavroChain,
  [EBlockchains.NORVIX]: isNorvixChain,
  [EBlockchains.EVM]: isEVMChain,
};

/** Tells whether this build cannot open wallets of a network. The web build opens only Norvix. */
export const isUnavailableChain = (name: string): boolean =>
  target === 'web' && (isTavroChain(name) || isEVMChain(name));

export function validateChainNameWithBlockchain(chainName: string, family: EBlockchains): void {
  if (!isOfFamily[family](chainName)) {
    throw new Error(`Invalid chain name ${chainName} for selected blockchain ${family}`);
  }
}
