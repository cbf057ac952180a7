import type { Figure } from '../bench';
import { medianOfPayments } from './payments';

export default async function keypad(): Promise<Figure> {
  return {
    name: 'From a key of the keypad to the amount on the screen',
    value: await medianOfPayments('frames'),
    unit: 'frames',
    reference: { name: 'the next frame', value: 1 },
  };
}
