import type { Figure } from '../bench';
import { nftGrid } from './nftGrid';

export default async function nftGridScroll(): Promise<Figure> {
  const { still, late } = await nftGrid();
  return {
    name: 'A grid of 1,000 NFTs scrolls to its end',
    value: late.framesASecond,
    unit: 'frames a second',
    beside: { name: 'an empty page', value: still },
  };
}
