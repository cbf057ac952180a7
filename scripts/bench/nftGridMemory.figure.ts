/*
 * Reports the heap after the whole grid has scrolled by, compared with its size after the first
 * part.
 */
import type { Figure } from '../bench';
import { measureNftGrid } from './nftGrid';

export default async function nftGridMemory(): Promise<Figure> {
  const { early, late } = await measureNftGrid();
  return {
    name: 'Heap at the end of a grid of 1,000 NFTs',
    value: late.megabytes,
    unit: 'MB',
    reference: { name: 'after its first 100', value: early.megabytes },
  };
}
