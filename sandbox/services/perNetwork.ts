import type { NetworkName } from '../norvix/genesis';

export type PerNetwork<T> = Record<NetworkName, T>;

/** Creates a value for each of the two Norvix networks. */
export const perNetwork = <T>(create: (network: NetworkName) => T): PerNetwork<T> => ({
  norvix: create('norvix'),
  'norvix-test': create('norvix-test'),
});
