import type { Clock } from './clock';

/** The state of everything outside the wallet. A reset makes a new one. */
export class World {
  constructor(readonly clock: Clock) {}
}
