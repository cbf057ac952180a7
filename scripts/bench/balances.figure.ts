/*
 * Reports the time from the PIN to the balances under added latency, next to the least that the
 * network alone would take: one round trip of `LATENCY_MS`.
 */
import type { Figure } from '../bench';
import { LATENCY_MS, measureOpenings } from './openWallet';

/** All services are asked in parallel. */
const MIN_ROUND_TRIPS = 1;

export default async function balances(): Promise<Figure> {
  const { withLatency } = await measureOpenings();
  return {
    name: `From the PIN, typed at once, to the balances: ${withLatency.roundTrips} round trips of ${LATENCY_MS} ms`,
    value: withLatency.balances,
    unit: 'ms',
    reference: {
      name: `${MIN_ROUND_TRIPS} round trip alone`,
      value: MIN_ROUND_TRIPS * LATENCY_MS,
    },
  };
}
