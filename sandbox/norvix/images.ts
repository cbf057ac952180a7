import { crc32, deflateSync } from 'node:zlib';

const SIZE = 64;

/** Encodes a small PNG in base64, with a gradient between two colours like "ff9a62". */
export function gradientImage(from: string, to: string): string {
  const first = Buffer.from(from, 'hex');
  const last = Buffer.from(to, 'hex');
  // Each row begins with the number of its filter; 0 means none.
  const rowBytes = 1 + SIZE * 3;
  const rows = Buffer.alloc(rowBytes * SIZE);
  for (let y = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++) {
      const share = (x + y) / (2 * SIZE);
      for (let channel = 0; channel < 3; channel++) {
        const start = first[channel] ?? 0;
        const end = last[channel] ?? 0;
        rows[y * rowBytes + 1 + x * 3 + channel] = start + (end - start) * share;
      }
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(SIZE, 0);
  header.writeUInt32BE(SIZE, 4);
  // The pixels are RGB with 8 bits per channel.
  header.set([8, 2], 8);
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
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
