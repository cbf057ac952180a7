import { base64, hex } from '@scure/base';
import { expect, test } from 'vitest';
import { getAvatarSource, getSiteImageSource } from './avatarSource';
import { defaultUserAvatar } from './imageSource';

const side = (pixels: number, digits: number) => pixels.toString(16).padStart(digits, '0');
const encode = (bytes: string) => base64.encode(hex.decode(bytes.replaceAll(' ', '')));

const png = (width: number, height: number) =>
  encode(`89504e470d0a1a0a 0000000d 49484452 ${side(width, 8)} ${side(height, 8)} 0800000000`);

const jpeg = (width: number, height: number, before = '') =>
  encode(`ffd8 ffe00004aaaa ${before} ffc2 000b08 ${side(height, 4)} ${side(width, 4)} 01011100`);

test('base64 of a JPEG or PNG file becomes a data URL, also with line breaks', () => {
  const photo = jpeg(250, 1024);
  const broken = `${photo.slice(0, 9)}\r\n ${photo.slice(9)}\n`;
  expect(getAvatarSource(broken)).toEqual({ uri: `data:image/jpeg;base64,${photo}` });
  const drawing = png(1024, 250);
  expect(getAvatarSource(drawing)).toEqual({ uri: `data:image/png;base64,${drawing}` });
});

test.each([
  ['a PNG file of too many pixels', png(250, 16_000)],
  ['a JPEG file of too many pixels', jpeg(16_000, 250)],
  [
    'a JPEG file whose size is hidden behind stray bytes',
    jpeg(250, 250, 'ff ffc2 000b08 3e80 3e80'),
  ],
  ['other data with the signature of a JPEG file inside', `AAAA${jpeg(250, 250)}`],
  ['a file that ends too early', '/9j/4AAQ'],
  ['no image', 'alice'],
  ['nothing', ''],
])('the avatar of an account is the default image if it contains %s', (_name, avatar) => {
  expect(getAvatarSource(avatar)).toBe(defaultUserAvatar);
});

test('the image of a site is loaded in a small size, but no account can choose a URL', () => {
  // The URL contains the signature of a JPEG file.
  const url = 'https://images.example/9j/alice.jpg';
  const source = getSiteImageSource(url);
  expect(source).toEqual({ uri: expect.stringMatching(`/width=250/${url}$`) });
  expect(getSiteImageSource(url)).toBe(source);
  expect(getAvatarSource(url)).toBe(defaultUserAvatar);
});
