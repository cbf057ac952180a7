/*
 * Reports how many images are requested when the grid opens, compared with loading one for each of
 * its NFTs.
 */
import type { Figure } from '../bench';
import { measureNftGrid } from './nftGrid';

export default async function nftGridImages(): Promise<Figure> {
  const { itemCount, imagesAtStart } = await measureNftGrid();
  return {
    name: 'Images that load when a grid of 1,000 NFTs opens',
    value: imagesAtStart,
    unit: 'images',
    reference: { name: 'one for each NFT', value: itemCount },
  };
}
