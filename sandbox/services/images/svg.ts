/** Returns a generator of numbers between 0 and 1, which are always the same for the same seed. */
export function randomNumbers(seed: string): () => number {
  let state = 2166136261;
  for (const letter of seed) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);
  return () => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x9e3779b9;
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
}

/** Creates a square image. The coordinates in `body` go from 0 to 100, and `width` is in pixels. */
export const square = (body: string, width = 400): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="${width}" height="${width}">${body}</svg>`;

export const gradient = (id: string, from: string, to: string, turn = 90): string =>
  `<linearGradient id="${id}" gradientTransform="rotate(${turn})"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;

export const letter = (text: string, size: number, y: number, colour = '#fff'): string =>
  `<text x="50" y="${y}" font-family="Inter, Helvetica, Arial, sans-serif" font-weight="700" font-size="${size}" text-anchor="middle" fill="${colour}">${text}</text>`;
