import { Reply } from '../../reply';
import type { Service, ServiceRequest } from '../../service';
import { artwork } from './artwork';
import { landscapeBitmap } from './landscape';
import { producerLogo, productLogo, tokenLogo } from './logos';
import { respondWithVideo } from './video';

const respondWithSvg = (svg: string) => new Reply(200, svg, 'image/svg+xml');

/** The functions that draw the images. Each receives the part of the path that the parentheses match. */
const DRAWINGS: [path: RegExp, draw: (name: string, width?: number) => string][] = [
  [/^\/images\/tokens\/[^/]+\/(\w+)\.svg$/, tokenLogo],
  [/^\/images\/logos\/(\w+)\.png$/, (name, width) => tokenLogo(name.toUpperCase(), width)],
  [/^\/images\/producers\/([\w.]+)\.svg$/, producerLogo],
  [/^\/images\/(tolvane)\/logo\.png$/, (_, width) => productLogo(width)],
  [/^\/ipfs\/ipfs\/(\w+)$/, artwork],
];

/** Responds with the image or video at a path. Returns undefined if there is none. */
function respond(path: string, request: ServiceRequest, width?: number): Reply | undefined {
  if (/\/Qm\w*Film$/.test(path)) return respondWithVideo(request);
  // Tests use this hash to see how the wallet shows a missing image.
  if (/\/QmMissing/.test(path)) return undefined;
  // These hashes belong to the pictures of mountains in the collection "Far Ranges".
  const bitmap = /\/QmRangeBitmap(\d+)$/.exec(path)?.[1];
  if (bitmap) return new Reply(200, landscapeBitmap(Number(bitmap), width), 'image/png');
  for (const [pattern, draw] of DRAWINGS) {
    const name = pattern.exec(path)?.[1];
    if (name) return respondWithSvg(draw(name, width));
  }
  return undefined;
}

export const imageServices: Service[] = [
  { name: 'images', handle: (request) => respond(`/images${request.path}`, request) },
  {
    name: 'images/cdn-cgi/image',
    // The path consists of "/width=80/" and the URL of the image.
    handle: (request) => {
      const [, width, url = ''] = /^\/width=([\d.]+)\/(.+)$/.exec(request.path) ?? [];
      const path = decodeURIComponent(url).replace(/^https?:\/+[^/]+/, '');
      return respond(path, request, Number(width));
    },
  },
  { name: 'ipfs', handle: (request) => respond(`/ipfs${request.path}`, request) },
];
