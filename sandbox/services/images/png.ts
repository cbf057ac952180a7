import { crc32, deflateSync } from 'node:zlib';

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
/** The format of the pixels: RGB with 8 bits per channel, without interlacing. */
const FORMAT = Buffer.from([8, 2, 0, 0, 0]);

function uint32(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}

function chunk(type: string, data: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(type), data]);
  return Buffer.concat([uint32(data.length), named, uint32(crc32(named))]);
}

/** Encodes a square image. `colourAt` returns red, green and blue for a point, with x and y from 0 to 100. */
export function png(width: number, colourAt: (x: number, y: number) => number[]): Buffer {
  const size = Math.round(width);
  // Each row begins with the number of its filter; 0 means none.
  const stride = 1 + 3 * size;
  const rows = Buffer.alloc(stride * size);
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      rows.set(colourAt((100 * x) / size, (100 * y) / size), y * stride + 1 + 3 * x);
    }
  }
  return Buffer.concat([
    SIGNATURE,
    chunk('IHDR', Buffer.concat([uint32(size), uint32(size), FORMAT])),
    chunk('IDAT', deflateSync(rows, { level: 1 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}
