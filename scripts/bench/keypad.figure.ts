import type { Figure } from '../bench';
import { ofSendings } from './sendings';

export default async function keypad(): Promise<Figure> {
  return {
    name: 'From a key of the keypad to the amount on the screen',
    value: await ofSendings('frames'),
    unit: 'frames',
    beside: { name: 'the next frame', value: 1 },
  };
}
