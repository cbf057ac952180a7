import { createTemplate, mint, type PastEvent } from './events';

// The collection "Far Ranges", with images of mountain ranges.

const ADJECTIVES = ['Amber', 'Misty', 'Silent', 'Violet', 'Golden', 'Winter', 'Hidden', 'Crimson'];
const PLACES = [
  'Ridge',
  'Valley',
  'Summit',
  'Pass',
  'Lake',
  'Hollow',
  'Peaks',
  'Fjord',
  'Canyon',
  'Glen',
  'Heights',
  'Basin',
  'Crest',
  'Dunes',
  'Shore',
];
const RARITIES = ['Common', 'Common', 'Uncommon', 'Common', 'Rare', 'Uncommon', 'Mythic'];

/** The number of templates that the collection has at first. All their names are different. */
export const FAR_RANGES_TEMPLATES = ADJECTIVES.length * PLACES.length;

/** `index` counts the collection's templates from 0. */
export function createFarRangesTemplate(daysAgo: number, index: number): PastEvent {
  const round = Math.floor(index / FAR_RANGES_TEMPLATES);
  const place = `${ADJECTIVES[index % ADJECTIVES.length]} ${PLACES[index % PLACES.length]}`;
  const name = round > 0 ? `${place} ${round + 1}` : place;
  return createTemplate(daysAgo, 'pixelpress', 'farranges', {
    name,
    desc: `${name}, as it looked for a few minutes on one evening of a long walk to the north.`,
    // Only performance tests add templates after the first round. These have PNG images, because SVG images
    // would block the browser's main thread.
    image: `QmRange${round > 0 ? 'Bitmap' : ''}${index}`,
    rarity: RARITIES[index % RARITIES.length] ?? '',
    altitude: `${900 + ((index * 373) % 3100)} m`,
    day: String(index + 1),
    season: ['Spring', 'Summer', 'Autumn', 'Winter'][index % 4] ?? '',
    technique: 'Layers of flat colour, printed from back to front',
  });
}

export const mintFarRangesAsset = (daysAgo: number, templateId: number): PastEvent =>
  mint(daysAgo, 'pixelpress', 'farranges', templateId, 'colin');
