import type { Figure } from '../bench';
import { LATENCY_MS, openings } from './openWallet';

export default async function pinScreen(): Promise<Figure> {
  const { near, far } = await openings();
  return {
    name: `From opening the app to the PIN screen, with services ${LATENCY_MS} ms away`,
    value: far.pinScreen,
    unit: 'ms',
    beside: { name: 'with services at hand', value: near.pinScreen },
  };
}
