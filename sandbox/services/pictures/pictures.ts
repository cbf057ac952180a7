import { Reply } from '../../reply';
import type { Service, ServiceRequest } from '../../service';
import { artwork } from './art';
import { film } from './film';
import { landscapeBitmap } from './landscape';
import { producerLogo, productLogo, tokenLogo } from './logos';

const drawing = (svg: string) => new Reply(200, svg, 'image/svg+xml');

/** Drawings by their address below the sandbox's own; what matched in brackets is handed on. */
const DRAWINGS: [address: RegExp, draw: (name: string, width?: number) => string][] = [
  [/^\/images\/tokens\/[^/]+\/(\w+)\.svg$/, tokenLogo],
  [/^\/images\/logos\/(\w+)\.png$/, (name, width) => tokenLogo(name.toUpperCase(), width)],
  [/^\/images\/producers\/([\w.]+)\.svg$/, producerLogo],
  [/^\/images\/(tolvane)\/logo\.png$/, (_, width) => productLogo(width)],
  [/^\/ipfs\/ipfs\/(\w+)$/, artwork],
];

/** The picture or film at an address; nothing where there is none. */
function find(address: string, request: ServiceRequest, width?: number): Reply | undefined {
  if (/\/Qm\w*Film$/.test(address)) return film(request);
  // For whoever wants to see what becomes of a picture that is gone.
  if (/\/QmMissing/.test(address)) return undefined;
  const bitmap = /\/QmRangeBitmap(\d+)$/.exec(address)?.[1];
  if (bitmap) return new Reply(200, landscapeBitmap(Number(bitmap), width), 'image/png');
  for (const [pattern, draw] of DRAWINGS) {
    const name = pattern.exec(address)?.[1];
    if (name) return drawing(draw(name, width));
  }
  return undefined;
}

export const pictureServices: Service[] = [
  { name: 'images', handle: (request) => find(`/images${request.path}`, request) },
  {
    name: 'images/cdn-cgi/image',
    // "/width=80/" and the address of the picture
    handle: (request) => {
      const [, width, address = ''] = /^\/width=([\d.]+)\/(.+)$/.exec(request.path) ?? [];
      const path = decodeURIComponent(address).replace(/^https?:\/+[^/]+/, '');
      return find(path, request, Number(width));
    },
  },
  { name: 'ipfs', handle: (request) => find(`/ipfs${request.path}`, request) },
];
