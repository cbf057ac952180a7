import type { Figure } from '../bench';
import { LATENCY, openings } from './openWallet';

/** A document tells where the services are. They are asked all at once. */
const FORCED_ROUNDS = 2;

export default async function balances(): Promise<Figure> {
  const { far } = await openings();
  return {
    name: `From the PIN, typed at once, to the balances: ${far.rounds} rounds of ${LATENCY} ms`,
    value: far.balances,
    unit: 'ms',
    beside: { name: `${FORCED_ROUNDS} bare round trips`, value: FORCED_ROUNDS * LATENCY },
  };
}
