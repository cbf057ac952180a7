import type { Figure } from '../bench';
import { LATENCY_MS } from './openWallet';
import { ofSendings } from './sendings';

export default async function send(): Promise<Figure> {
  const signing = Math.round(await ofSendings('signing'));
  return {
    name: `From the PIN's last digit to the result of a send, the node ${LATENCY_MS} ms away, apart from ${signing} ms for checking the PIN, opening the key and signing`,
    value: await ofSendings('rest'),
    unit: 'ms',
    beside: { name: 'its one round trip', value: await ofSendings('roundTrip') },
  };
}
