/*
 * Serves one video file, which the first request reads and later ones find in memory, whole or as
 * a byte range.
 */
import { readFileSync } from 'node:fs';
import { Reply } from '../../reply';
import type { ServiceRequest } from '../../service';

let bytes: Buffer | undefined;

/** Responds with the sandbox's only video, or with the part of it that the player requests. */
export function respondWithVideo({ headers }: ServiceRequest): Reply {
  bytes ??= readFileSync(`${__dirname}/waves.mp4`);
  // A missing header or another form, such as a list of ranges, leaves both parts empty and gets
  // the whole file.
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(String(headers.range)) ?? [];
  const acceptRanges = { 'Accept-Ranges': 'bytes' };
  if (from === '' && to === '') return new Reply(200, bytes, 'video/mp4', acceptRanges);
  // Without a start, the number counts from the end: "bytes=-500" asks for the last 500 bytes.
  const first = from === '' ? Math.max(0, bytes.length - Number(to)) : Number(from);
  const last = from === '' || to === '' ? bytes.length - 1 : Math.min(Number(to), bytes.length - 1);
  const range = `bytes ${first}-${last}/${bytes.length}`;
  if (first > last) {
    return new Reply(416, '', 'video/mp4', { 'Content-Range': `bytes */${bytes.length}` });
  }
  const part = bytes.subarray(first, last + 1);
  return new Reply(206, part, 'video/mp4', { ...acceptRanges, 'Content-Range': range });
}
