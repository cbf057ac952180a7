import type { Figure } from '../bench';
import { LATENCY_MS } from './openWallet';
import { medianOfPayments } from './payments';

export default async function send(): Promise<Figure> {
  const signing = Math.round(await medianOfPayments('signing'));
  return {
    name: `From the broadcast of a payment to its result, with a node that responds after ${LATENCY_MS} ms (checking the PIN, unlocking the key and signing took ${signing} ms before it)`,
    value: await medianOfPayments('afterSigning'),
    unit: 'ms',
    reference: { name: 'the broadcast alone', value: await medianOfPayments('roundTrip') },
  };
}
