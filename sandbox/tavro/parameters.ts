import { type Chain, parseID } from '@libs/tavro-client/kit/addresses';
import { tavro } from '../../settings/sandbox.json';

// The nodes' own numbers. They are not taken from the client, so that a wrong one there shows.

export const COIN = 1_000_000_000n;
export const DAY = 24 * 60 * 60;
/** Wei in the smallest unit of the X-Chain and the P-Chain. */
export const WEI_PER_UNIT = 1_000_000_000n;
export const TX_FEE = 1_000_000n;
export const GAS_PER_SIGNATURE = 1000;
export const BASE_FEE = 25n * WEI_PER_UNIT;

const idsOf = ({ x, c, asset }: (typeof tavro.networks)['1']) => ({
  assetID: parseID(asset),
  chainIDs: { X: parseID(x), P: '00'.repeat(32), C: parseID(c) } as Record<Chain, string>,
});

export const NETWORKS = {
  tavro: {
    ...idsOf(tavro.networks[1]),
    networkID: 1,
    hrp: 'tavro',
    indexerName: 'mainnet',
    evmChainID: 381931,
    minValidatorStake: 2000n * COIN,
    minDelegatorStake: 25n * COIN,
    minDuration: 14 * DAY,
  },
  'tavro-test': {
    ...idsOf(tavro.networks[5]),
    networkID: 5,
    hrp: 'pelko',
    indexerName: 'pelko',
    evmChainID: 381932,
    minValidatorStake: COIN,
    minDelegatorStake: COIN,
    minDuration: DAY,
  },
};

export type TavroName = keyof typeof NETWORKS;
export type Parameters = (typeof NETWORKS)[TavroName];

export const TAVRO_NAMES = Object.keys(NETWORKS) as TavroName[];
export const CHAINS: readonly Chain[] = ['X', 'P', 'C'];

/** Why a node does not take a transaction or a request. */
export class NodeRefusal extends Error {}

/** An output is gone, or the node has not heard of it yet. */
export class SpentRefusal extends NodeRefusal {
  override message = 'The funds of this transaction have already been spent. Please try again.';
}

export function check(holds: unknown, otherwise: string): asserts holds {
  if (!holds) throw new NodeRefusal(otherwise);
}
