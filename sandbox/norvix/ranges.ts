import { createTemplate, mint, type PastEvent } from './events';

const HOURS = ['Amber', 'Misty', 'Silent', 'Violet', 'Golden', 'Winter', 'Hidden', 'Crimson'];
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

/** The number of templates whose names need no number. */
export const RANGES = HOURS.length * PLACES.length;

/** Creates the template with this index, from 0, of the collection "farranges". */
export function createRangeTemplate(daysAgo: number, index: number): PastEvent {
  const round = Math.floor(index / RANGES);
  const place = `${HOURS[index % HOURS.length]} ${PLACES[index % PLACES.length]}`;
  const name = round > 0 ? `${place} ${round + 1}` : place;
  return createTemplate(daysAgo, 'pixelpress', 'farranges', {
    name,
    desc: `${name}, as it looked for a few minutes on one evening of a long walk to the north.`,
    // Further templates are for performance tests, where SVG images would block the browser's main
    // thread.
    image: `QmRange${round > 0 ? 'Bitmap' : ''}${index}`,
    rarity: RARITIES[index % RARITIES.length] ?? '',
    altitude: `${900 + ((index * 373) % 3100)} m`,
    day: String(index + 1),
    season: ['Spring', 'Summer', 'Autumn', 'Winter'][index % 4] ?? '',
    technique: 'Layers of flat colour, printed from back to front',
  });
}

export const mintRange = (daysAgo: number, template: number): PastEvent =>
  mint(daysAgo, 'pixelpress', 'farranges', template, 'colin');
