/*
 * Reports the compressed size of the scripts received until the wallet opens, from the loads that
 * `firstScreen.figure.ts` shares.
 */
import type { Figure } from '../bench';
import { measureFirstLoads } from './firstLoad';

export default async function javascript(): Promise<Figure> {
  const { wallet, blank } = await measureFirstLoads();
  return {
    name: 'JavaScript before the first screen, compressed',
    value: wallet.kilobytes,
    unit: 'KB',
    reference: { name: 'a blank app', value: blank.kilobytes },
  };
}
