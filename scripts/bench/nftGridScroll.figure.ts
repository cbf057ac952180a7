import type { Figure } from '../bench';
import { measureNftGrid } from './nftGrid';

export default async function nftGridScroll(): Promise<Figure> {
  // `late` is measured after the first 100 NFTs, to the end of the grid.
  const { emptyPageRate, late } = await measureNftGrid();
  return {
    name: 'A grid of 1,000 NFTs scrolls to its end',
    value: late.framesPerSecond,
    unit: 'frames a second',
    reference: { name: 'an empty page', value: emptyPageRate },
  };
}
