import { eosioOperations } from './eosio/operations';
import { evmOperations } from './evm/services';
import { norvixOperations } from './norvix/operations';
import { serviceOperations } from './services/operations';
import { tavroOperations } from './tavro/operations';
import type { World } from './world';

/** What tests can read and change in the chains and services, for example `control.run('time')`. */
export const worldOperations: Record<string, (world: World, ...args: never[]) => unknown> = {
  time: (world) => world.clock.now(),
  ...norvixOperations,
  ...eosioOperations,
  ...evmOperations,
  ...serviceOperations,
  ...tavroOperations,
};
