import { crc32, deflateSync } from 'node:zlib';

const SIZE = 64;

/** Makes a small PNG in base64, with a gradient between two colours in hexadecimal digits. */
export function gradientImage(from: string, to: string): string {
  const [first, second] = [from, to].map((colour) => Buffer.from(colour, 'hex'));
  const pixels = Buffer.alloc(SIZE * (1 + SIZE * 3));
  for (let y = 0; y < SIZE; y++) {
    for (let i = 0; i < SIZE * 3; i++) {
      const share = (y + Math.floor(i / 3)) / (2 * SIZE);
      const [a = 0, b = 0] = [first?.[i % 3], second?.[i % 3]];
      pixels[y * (1 + SIZE * 3) + 1 + i] = a + (b - a) * share;
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(SIZE, 0);
  header.writeUInt32BE(SIZE, 4);
  header.set([8, 2], 8);
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ]).toString('base64');
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const frame = Buffer.alloc(4 + body.length + 4);
  frame.writeUInt32BE(data.length, 0);
  frame.set(body, 4);
  frame.writeUInt32BE(crc32(body), 4 + body.length);
  return frame;
}
