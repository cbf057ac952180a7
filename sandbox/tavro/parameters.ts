import { type Chain, parseID } from '@libs/tavro-client/kit/addresses';
import { tavro } from '../../settings/sandbox.json';

// The rules of the networks. They are not imported from the client, so that tests find a wrong number
// there.

export const COIN = 1_000_000_000n;
export const DAY_S = 24 * 60 * 60;
/** How many wei equal the smallest unit of the X-Chain and the P-Chain. */
export const WEI_PER_UNIT = 1_000_000_000n;
export const TX_FEE = 1_000_000n;
export const GAS_PER_SIGNATURE = 1000;
export const BASE_FEE_WEI = 25_000_000_000n;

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
    minDuration: 14 * DAY_S,
  },
  'tavro-test': {
    ...idsOf(tavro.networks[5]),
    networkID: 5,
    hrp: 'pelko',
    indexerName: 'pelko',
    evmChainID: 381932,
    minValidatorStake: COIN,
    minDelegatorStake: COIN,
    minDuration: DAY_S,
  },
};

export type TavroName = keyof typeof NETWORKS;
export type Parameters = (typeof NETWORKS)[TavroName];

export const TAVRO_NAMES = Object.keys(NETWORKS) as TavroName[];
export const CHAINS: readonly Chain[] = ['X', 'P', 'C'];

/** Thrown when a node refuses a transaction or a request. */
export class NodeRefusal extends Error {}

/** Thrown when an output has been spent, or is not known to the node yet. */
export class SpentRefusal extends NodeRefusal {
  override message = 'The funds of this transaction have already been spent. Please try again.';
}

export function check(condition: unknown, message: string): asserts condition {
  if (!condition) throw new NodeRefusal(message);
}
