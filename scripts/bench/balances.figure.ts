import type { Figure } from '../bench';
import { LATENCY_MS, openings } from './openWallet';

/** A document with the services' URLs is loaded first. All services are then asked in parallel. */
const MIN_ROUNDS = 2;

export default async function balances(): Promise<Figure> {
  const { far } = await openings();
  return {
    name: `From the PIN, typed at once, to the balances: ${far.rounds} rounds of ${LATENCY_MS} ms`,
    value: far.balances,
    unit: 'ms',
    beside: { name: `${MIN_ROUNDS} bare round trips`, value: MIN_ROUNDS * LATENCY_MS },
  };
}
