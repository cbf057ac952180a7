import type { Clock } from '../clock';
import type { Chain } from './chain';
import { genesis, type NetworkName } from './genesis';

export type Networks = Record<NetworkName, Chain>;

let built: Networks | undefined;

/** Both Norvix networks as a new world finds them. Building takes a while, copying does not. */
export function norvixNetworks(clock: Clock): Networks {
  built ??= {
    norvix: genesis('norvix', clock.now),
    'norvix-test': genesis('norvix-test', clock.now),
  };
  return {
    norvix: built.norvix.copy(clock.now),
    'norvix-test': built['norvix-test'].copy(clock.now),
  };
}
