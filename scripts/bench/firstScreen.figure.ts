/*
 * Reports how long the wallet takes to open, from the same loads that `javascript.figure.ts` uses
 * for its sizes.
 */
import type { Figure } from '../bench';
import { measureFirstLoads } from './firstLoad';

export default async function firstScreen(): Promise<Figure> {
  const { wallet, blank } = await measureFirstLoads();
  return {
    name: 'Time to the first screen, CPU slowed 4 times',
    value: wallet.milliseconds,
    unit: 'ms',
    reference: { name: 'a blank app', value: blank.milliseconds },
  };
}
