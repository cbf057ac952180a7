import { expect, test } from 'vitest';
import { getAvatarSource } from './avatarSource';
import { defaultUserAvatar } from './imageSource';

test.each([
  ['of a JPEG file with line breaks', '/9j/4AAQ\r\nSkZJ\n Rg==', 'jpeg;base64,/9j/4AAQSkZJRg=='],
  ['of a PNG file', 'iVBORw0KGgoAAAAN', 'png;base64,iVBORw0KGgoAAAAN'],
])('base64 %s becomes a data URL', (_name, avatar, data) => {
  expect(getAvatarSource(avatar)).toEqual({ uri: `data:image/${data}` });
});

test('a URL stays as it is, even if it contains the signature of an image file', () => {
  const url = 'https://images.example/9j/alice.jpg';
  expect(getAvatarSource(url)).toEqual({ uri: url });
});

test.each([undefined, '', 'alice', 'HTTPS://images.example/a.png'])(
  'the avatar %j is replaced by the default image',
  (avatar) => {
    expect(getAvatarSource(avatar)).toBe(defaultUserAvatar);
  },
);

test('the same avatar returns the same object, so that its image is not loaded again', () => {
  const avatar = 'https://images.example/bob.png';
  expect(getAvatarSource(avatar)).toBe(getAvatarSource(avatar));
});
