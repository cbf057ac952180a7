import type { NetworkName } from '../norvix/genesis';

export type PerNetwork<T> = Record<NetworkName, T>;

/** Makes a value for each of the two Norvix networks. */
export const perNetwork = <T>(make: (network: NetworkName) => T): PerNetwork<T> => ({
  norvix: make('norvix'),
  'norvix-test': make('norvix-test'),
});
