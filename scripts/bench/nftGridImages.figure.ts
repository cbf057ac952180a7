import type { Figure } from '../bench';
import { measureNftGrid } from './nftGrid';

export default async function nftGridImages(): Promise<Figure> {
  const { itemCount, imagesAtStart } = await measureNftGrid();
  return {
    name: 'A grid of 1,000 NFTs opens with',
    value: imagesAtStart,
    unit: 'images',
    reference: { name: 'all of them', value: itemCount },
  };
}
