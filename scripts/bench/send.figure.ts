import type { Figure } from '../bench';
import { LATENCY_MS } from './openWallet';
import { medianOfPayments } from './payments';

export default async function send(): Promise<Figure> {
  const signing = Math.round(await medianOfPayments('signing'));
  return {
    name: `From the PIN's last digit to the result of a payment, with a node that responds after ${LATENCY_MS} ms, without the ${signing} ms for checking the PIN, unlocking the key and signing`,
    value: await medianOfPayments('rest'),
    unit: 'ms',
    reference: { name: 'its only request', value: await medianOfPayments('roundTrip') },
  };
}
