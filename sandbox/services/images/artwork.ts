/*
 * Draws the sandbox's pictures as SVG text, choosing a landscape, a poster, an animal or a harbour
 * by the words in the hash. Each drawing uses a square of 100 by 100 units, and `square` receives
 * the result along with the requested width. Except for landscapes, the hash also goes to
 * `randomNumbers`, whose numbers vary colours and positions. They are used in the order of the
 * calls, so adding or moving a call alters the rest of a picture.
 */
import { landscape } from './landscape';
import { gradient, letter, randomNumbers, square } from './svg';

/** Draws a low sun over water with two boats. */
function harbour(title: string): string {
  const random = randomNumbers(title);
  const seaHue = 185 + random() * 50;
  const skyHue = seaHue + 100 + random() * 90;
  const sky = gradient('s', `hsl(${skyHue} 62% 70%)`, `hsl(${skyHue + 45} 92% 78%)`);
  const x = 25 + random() * 50;
  const sun = `<circle cx="${x}" cy="${44 + random() * 8}" r="${9 + random() * 5}" fill="#fff6e0"/>`;
  const waves = [0, 1, 2, 3, 4].map((i) => {
    const lift = 2 + random() * 3;
    // One repetition is a crest and a trough of 10 units each, so eight of them are 160 units
    // wide. As a wave starts between -22 and -10, it reaches at least 138 and covers the full
    // width.
    const curve = `q5 ${-lift} 10 0 t10 0 `.repeat(8);
    const colour = `hsl(${seaHue + i * 6} ${48 + i * 4}% ${60 - i * 10}%)`;
    return `<path d="M${-10 - random() * 12} ${56 + i * 9} ${curve}V100H-30Z" fill="${colour}"/>`;
  });
  const boat = (at: number, y: number, size: number) =>
    `<g transform="translate(${at} ${y}) scale(${size})" fill="hsl(${seaHue} 45% 14%)"><path d="M-9 0h18l-4 4h-10z"/><path d="M-.6-1V-18l9 15zM-2-3v-12l-6 12z" fill="#fffaf0"/></g>`;
  // Later elements cover earlier ones, so the order creates the depth. Each boat comes just before
  // a wave that hides part of its hull.
  return [
    sky,
    `<rect width="100" height="100" fill="url(#s)"/>`,
    sun,
    waves[0],
    boat(18 + random() * 24, 64, 0.7),
    waves[1],
    boat(58 + random() * 26, 74, 1.1),
    ...waves.slice(2),
  ].join('');
}

/** Draws a small symmetrical animal in a few colours. */
function pet(title: string): string {
  const random = randomNumbers(title);
  const hue = random() * 360;
  const fur = `hsl(${hue} 75% 56%)`;
  const dark = `hsl(${hue + 12} 65% 34%)`;
  // These are the left four columns of eight. The two pixels at the outer edge of the first row
  // become the ears.
  const shape = ['1100', '1110', '1111', '1111', '1111', '0111', '0111', '0011'];
  const pixel = (x: number, y: number, colour: string) =>
    `<rect x="${10 + x * 10}" y="${12 + y * 10}" width="10.2" height="10.2" fill="${colour}"/>`;
  // Each cell is drawn twice, in columns x and 7 - x, with a colour that is chosen once, so both
  // halves match. The eye in column 2 thus also appears in column 5. The pixels are slightly
  // larger than their spacing of 10, so they overlap and leave no gaps.
  const pixels = shape.flatMap((row, y) =>
    [...row].flatMap((cell, x) => {
      if (cell === '0') return [];
      const isEye = y === 3 && x === 2;
      const colour = isEye ? '#1d1530' : y < 2 || random() < 0.22 ? dark : fur;
      return [pixel(x, y, colour), pixel(7 - x, y, colour)];
    }),
  );
  const nose = `<rect x="45" y="62" width="10" height="7" fill="#1d1530"/>`;
  const ground = `<rect width="100" height="100" fill="hsl(${hue + 150} 60% 86%)"/>`;
  return ground + pixels.join('') + nose;
}

/** The colours of posters: one for the background, three for the tiles and one for the letter. */
const POSTER_COLOURS = [
  ['#f4ead5', '#e4572e', '#f3a712', '#a8c6c1', '#1d3557'],
  ['#14213d', '#fca311', '#3a5a98', '#e76f51', '#fdf6e8'],
  ['#fbe3dc', '#f28f79', '#ffd08a', '#8fb8a8', '#4a1d34'],
  ['#0f3d3e', '#e2b659', '#2f7d6d', '#d9694a', '#f6efdc'],
  ['#e8eef7', '#8fb0ea', '#ffc9b5', '#f6d365', '#1b2a6b'],
];

/** Draws one letter over tiles with quarter circles. */
function poster(title: string, initial: string): string {
  const random = randomNumbers(title);
  // The letter alone chooses the palette: "A" has the code 65, and 65 % 5 is 0, so it gets the
  // first one. After the background is split off, indexes 0 to 2 are for tiles and 3 is for the
  // letter.
  const [paper, ...colours] = POSTER_COLOURS[initial.charCodeAt(0) % POSTER_COLOURS.length] ?? [];
  const tiles = Array.from({ length: 16 }, (_, i) => {
    const position = `translate(${(i % 4) * 25} ${Math.floor(i / 4) * 25})`;
    // The turn is around the centre of a tile of 25 units, so the quarter circle stays within its
    // own square.
    const turn = `rotate(${90 * Math.floor(random() * 4)} 12.5 12.5)`;
    const colour = colours[Math.floor(random() * 3)];
    return `<path transform="${position} ${turn}" d="M0 0h25A25 25 0 0 1 0 25z" fill="${colour}"/>`;
  });
  return [
    `<rect width="100" height="100" fill="${paper}"/>`,
    ...tiles,
    `<circle cx="50" cy="50" r="25" fill="${paper}"/>`,
    letter(initial, 34, 62, colours[3]),
  ].join('');
}

/** Draws the image with this IPFS hash. The words in the hash decide what the image shows. */
export function artwork(hash: string, width?: number): string {
  const range = /^QmRange(\d+)$/.exec(hash)?.[1];
  // `range` is still text here, so "0" counts as a match and "QmRange0" gives a landscape.
  if (range) return square(landscape(Number(range)), width);
  const initial = /^QmLetter([A-Z])/.exec(hash)?.[1];
  if (initial) return square(poster(hash, initial), width);
  return square(/Pixel|Fox|Cat|Owl/.test(hash) ? pet(hash) : harbour(hash), width);
}
