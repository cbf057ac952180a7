/*
 * Draws mountain landscapes from an index alone, either as the body of an SVG or as the pixels of
 * a PNG. The index picks the palette and seeds the random numbers, so the same index gives the
 * same picture again. Both drawings stack five ridges whose colours shift from the palette's far
 * colour to its near one. They take the random numbers in a different order, so their ridges
 * differ for the same index. Adding, removing or moving a call of the generator therefore changes
 * the pictures.
 */
import { png } from './png';
import { randomNumbers } from './svg';

type Palette = [sky: string, horizon: string, sun: string, far: string, near: string];

const PALETTES: Palette[] = [
  ['#f2785c', '#ffe0a3', '#fff8e1', '#e88a6f', '#3b1c3f'],
  ['#7fb7c9', '#f3f1e3', '#ffffff', '#a9cbd0', '#12394a'],
  ['#0e1440', '#6a5aa8', '#f6f0d8', '#5a55a0', '#080a24'],
  ['#5b3c99', '#ffb0a8', '#fff1dc', '#b878b4', '#1f1347'],
  ['#f5a742', '#fff0c2', '#fffdf2', '#e7b06b', '#4d2a1c'],
  ['#5f9bd8', '#fde8ea', '#ffffff', '#bccbee', '#1d2f63'],
  ['#1f8a84', '#e9f5c4', '#fffbe0', '#8ccaa5', '#07312f'],
  ['#7a1740', '#ff9a62', '#ffe9b8', '#d9534f', '#230a24'],
];
const LAYERS = 5;

/**
 * Takes colours written as # and six hex digits, and a share from 0 to 1. Halfway between #f2785c
 * and #ffe0a3, red is 242 + 13 * 0.5 = 248.5, rounded to 249.
 */
function blend(from: string, to: string, share: number): number[] {
  const channel = (colour: string, at: number) => Number.parseInt(colour.slice(at, at + 2), 16);
  return [1, 3, 5].map((at) =>
    Math.round(channel(from, at) + (channel(to, at) - channel(from, at)) * share),
  );
}

const mix = (from: string, to: string, share: number) => `rgb(${blend(from, to, share).join()})`;

/** Returns the heights of a ridge. Each round adds a point at a random height between each two neighbours. */
function ridge(random: () => number, roughness: number): number[] {
  // The four points become 7, 13, 25 and finally 49. The reach shrinks to 46% after each round, so
  // early rounds shape the mountains and late ones roughen their edge.
  let heights = [0, 1, 2, 3].map(() => (random() - 0.5) * roughness);
  for (let round = 1, reach = roughness * 0.7; round <= 4; round++, reach *= 0.46) {
    heights = heights.flatMap((height, i, all) => {
      const next = all[i + 1];
      return next === undefined
        ? [height]
        : [height, (height + next) / 2 + (random() - 0.5) * reach];
    });
  }
  return heights;
}

const verticalGradient = (id: string, top: string, bottom: string, end = 1) =>
  `<linearGradient id="${id}" x2="0" y2="${end}"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>`;

/** Draws several layers of mountains with mist between them, and firs on the nearest layer. */
export function landscape(index: number): string {
  const random = randomNumbers(`range ${index}`);
  const [sky, horizon, sun, far, near] = PALETTES[index % PALETTES.length] as Palette;
  const x = Math.round(22 + random() * 56);
  const y = Math.round(30 + random() * 8);
  const sunRadius = Math.round(6 + random() * 5);
  const disc = (radius: number, opacity: number) =>
    `<circle cx="${x}" cy="${y}" r="${radius}" fill="${sun}" opacity="${opacity}"/>`;
  const stars = Array.from({ length: 26 }, () => {
    const cx = (random() * 100).toFixed(2);
    const cy = (random() * 30).toFixed(2);
    const radius = (0.1 + random() * 0.2).toFixed(2);
    return `<circle cx="${cx}" cy="${cy}" r="${radius}" fill="${sun}" opacity=".7"/>`;
  });
  const layers = Array.from({ length: LAYERS }, (_, i) => {
    const colour = mix(far, near, (i / (LAYERS - 1)) ** 1.15);
    // The mist lags behind the layer's own colour: for i = 2 the colour has a share of 0.45 and
    // the mist one of 0.175.
    const mist = mix(far, near, Math.max(0, (i - 1.3) / (LAYERS - 1)));
    const points = ridge(random, 24 - i * 3.5).map((height, at, all): [number, number] => [
      Number(((at * 100) / (all.length - 1)).toFixed(1)),
      Number((47 + i * 8.5 + height).toFixed(1)),
    ]);
    const isNearest = i === LAYERS - 1;
    // With 49 points and a chance of 0.42, the nearest ridge carries about 20 firs.
    const firs = (isNearest ? points.filter(() => random() < 0.42) : []).map(
      ([left, top]) =>
        `<path transform="translate(${left} ${top + 1}) scale(${(0.5 + random() * 0.7).toFixed(2)})" d="M0-11l1.5 4h-.7l1.5 3.5h-.8L3 0H-3l1.5-3.5h-.8L-.8-7h-.7z" fill="${colour}"/>`,
    );
    const fill = verticalGradient(
      `r${i}`,
      colour,
      isNearest ? colour : i === 0 ? horizon : mist,
      0.7,
    );
    return `${fill}<path d="M0 100L${points.join('L')}V100Z" fill="url(#r${i})"/>${firs.join('')}`;
  });
  return [
    verticalGradient('sky', sky, horizon, 0.55),
    '<rect width="100" height="100" fill="url(#sky)"/>',
    ...stars,
    disc(sunRadius * 2.6, 0.08),
    disc(sunRadius * 1.7, 0.14),
    disc(sunRadius, 1),
    ...layers,
  ].join('');
}

/** Draws simpler mountains in the same colours as a PNG, the format of most NFTs. */
export function landscapeBitmap(index: number, width = 400): Buffer {
  const random = randomNumbers(`range ${index}`);
  const [sky, horizon, , far, near] = PALETTES[index % PALETTES.length] as Palette;
  const skyRows = Array.from({ length: 100 }, (_, y) => blend(sky, horizon, Math.min(y / 55, 1)));
  // The ridges are generated from far to near and then reversed, because the search below must
  // meet the nearest layer first. Otherwise far mountains would cover near ones.
  const nearestFirst = Array.from({ length: LAYERS }, (_, i) => ({
    colour: blend(far, near, i / (LAYERS - 1)),
    tops: ridge(random, 24 - i * 3.5).map((height) => 47 + i * 8.5 + height),
  })).reverse();
  return png(width, (x, y) => {
    // y grows downwards, so a point belongs to a layer when it lies below the ridge. With 49
    // heights, x = 50 uses index 24.
    const layer = nearestFirst.find(
      ({ tops }) => y > (tops[Math.floor((x * tops.length) / 100)] ?? 0),
    );
    return layer?.colour ?? skyRows[Math.floor(y)] ?? [];
  });
}
