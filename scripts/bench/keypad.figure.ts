/*
 * Reports the median number of frames until a pressed digit shows; one frame is the reference.
 */
import type { Figure } from '../bench';
import { medianOfPayments } from './payments';

export default async function keypad(): Promise<Figure> {
  return {
    name: 'From pressing a digit on the keypad to the new amount on the screen',
    value: await medianOfPayments('frames'),
    unit: 'frames',
    reference: { name: 'the next frame', value: 1 },
  };
}
