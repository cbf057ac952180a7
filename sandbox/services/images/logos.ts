import { gradient, letter, randomNumbers, square } from './svg';

/** The hues of some coins. For the others the hue is computed from the symbol. */
const HUES: Record<string, number> = {
  NVX: 262,
  XBTC: 33,
  XETH: 228,
  XUSDC: 211,
  XUSDT: 165,
  TAVRO: 8,
  QOR: 190,
  BRIM: 320,
  QVB: 145,
  XDOGE: 45,
  XBNB: 48,
  XSOL: 285,
  XXRP: 205,
  EUROC: 218,
  ETH: 228,
  ZRD: 190,
};

export function tokenLogo(symbol: string, width?: number): string {
  const hue = HUES[symbol] ?? Math.floor(randomNumbers(symbol)() * 360);
  // The logo of a wrapped coin, such as XBTC, shows the letter after the X.
  const initial = symbol.replace(/^X(?=.{3})/, '').charAt(0);
  const colours = gradient('c', `hsl(${hue} 80% 62%)`, `hsl(${hue + 24} 74% 42%)`, 60);
  return square(
    `${colours}<circle cx="50" cy="50" r="50" fill="url(#c)"/>${letter(initial, 54, 69)}`,
    width,
  );
}

/** Draws a logo of three beams, turned differently for each name. */
export function producerLogo(owner: string, width?: number): string {
  const random = randomNumbers(owner);
  const hue = random() * 360;
  const beams = [0, 1, 2].map((i) => {
    const turn = random() * 180;
    return `<rect x="18" y="${41 + i * 3}" width="64" height="12" rx="6" fill="hsl(${hue + i * 40} 85% ${72 - i * 10}%)" transform="rotate(${turn} 50 50)"/>`;
  });
  const ground = `<rect width="100" height="100" rx="24" fill="hsl(${hue} 45% 16%)"/>`;
  return square(ground + beams.join(''), width);
}

export const productLogo = (width?: number): string =>
  square(
    `${gradient('c', '#9b5cff', '#4b1fd1', 60)}<rect width="100" height="100" rx="24" fill="url(#c)"/>${letter('T', 60, 71)}`,
    width,
  );
