import { onTestFinished, vi } from 'vitest';
import { appService } from '@/services/appService';
import type { ChainName } from '@/types/chains';
import type { Action } from '../createAction';
import { getRootReducer } from '../rootReducer';
import type { RootState } from '../state';

/**
 * Gives `appService` the `wallet` and `constants` of a network until the test ends, even if this build does
 * not offer the network. Its `chainName` stays the same.
 */
export function selectNetwork(network: ChainName): void {
  const { wallet, constants } = appService;
  const chainName = vi.spyOn(appService, 'chainName', 'get').mockReturnValue(network);
  const services = appService.initServices();
  chainName.mockRestore();
  Object.assign(appService, { wallet: services.wallet, constants: services.constants });
  onTestFinished(() => void Object.assign(appService, { wallet, constants }));
}

function freeze<Value>(value: Value): Value {
  if (typeof value === 'object' && value !== null && !Object.isFrozen(value)) {
    Object.freeze(value);
    Object.values(value).forEach(freeze);
  }
  return value;
}

/** Returns the state after the actions. It is frozen, so that code that changes it fails. */
export const stateAfter = (actions: Action[], before?: RootState): RootState =>
  freeze(actions.reduce(getRootReducer(), getRootReducer()(before, { type: 'start' })));
