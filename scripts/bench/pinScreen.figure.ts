import type { Figure } from '../bench';
import { LATENCY_MS, measureOpenings } from './openWallet';

export default async function pinScreen(): Promise<Figure> {
  const { withoutLatency, withLatency } = await measureOpenings();
  return {
    name: `From opening the app to the PIN screen, with services that respond after ${LATENCY_MS} ms`,
    value: withLatency.pinScreen,
    unit: 'ms',
    reference: { name: 'with services that respond at once', value: withoutLatency.pinScreen },
  };
}
