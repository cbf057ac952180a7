import { expect, test } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

interface Gallery {
  albums: Record<string, { uri: string; text: string }[]>;
  assetsWithoutAlbum: { uri: string; text: string }[];
  files: Map<string, string>;
  limitAccess(): void;
}

interface Video {
  isLoaded(): boolean;
  newest(): { playing: boolean; currentTime: number };
  emit(event: string, payload?: object): void;
}

test.each(phones)("%s: an NFT's image is saved to the app's album", async (os) => {
  const phone = await startPhone(os);
  await phone.logIn(seeds.alice.phrase);
  await phone.press('NFTs');
  await phone.press('Pixel Pets');
  await phone.press('Sleepy Fox');
  await phone.shows('NFTTemplate-AssetId', '1099511627781');
  await phone.press('History');
  await phone.press('Download');
  await phone.shows('Successfully downloaded!');
  await phone.press('Download');

  const { albums, assetsWithoutAlbum, files, limitAccess } = phone.fake<Gallery>('gallery');
  const saved = { uri: 'file:///documents/SleepyFox.svg', text: expect.stringMatching(/^<svg/) };
  await expect.poll(() => albums.Tolvane, { timeout: 30_000 }).toEqual([saved, saved]);
  if (os === 'ios') {
    limitAccess();
    await phone.press('Download');
    await expect.poll(() => assetsWithoutAlbum, { timeout: 30_000 }).toEqual([saved]);
  }
  // The app has deleted its temporary files, and has not loaded the video player for an image.
  await expect.poll(() => files.size).toBe(0);
  expect(phone.fake<Video>('video').isLoaded()).toBe(false);
  await phone.press('Full screen');
  await phone.waitFor('NFTFullscreenImage');
});

test.each(phones)(
  '%s: the video controls show the state of the player, even if the duration is unknown',
  async (os) => {
    const phone = await startPhone(os);
    await phone.logIn(seeds.alice.phrase);
    await phone.press('NFTs');
    await phone.press('Harbour Light');
    await phone.press('Waves');
    await phone.waitFor('VideoPlayer');

    const video = phone.fake<Video>('video');
    video.emit('sourceLoad', { duration: Number.POSITIVE_INFINITY, availableVideoTracks: [] });
    await phone.press('Play');
    await expect.poll(() => video.newest().playing).toBe(true);
    video.emit('timeUpdate', { currentTime: 64.5 });
    await phone.shows('Video-CurrentTime', '1:05');
    // Without a duration the user cannot change the position.
    await phone.fire('Position', 'topAccessibilityAction', { actionName: 'increment' });
    expect(video.newest().currentTime).toBe(0);
    await phone.press('Full screen');
    await phone.press('Exit full screen');
    await phone.press('Pause');
    await expect.poll(() => video.newest().playing).toBe(false);

    // The system can play and pause the video as well.
    video.emit('playingChange', { isPlaying: true });
    await phone.waitFor('Pause');
    video.emit('playingChange', { isPlaying: false });
    video.newest().currentTime = 64.5;
    video.emit('playToEnd');
    await phone.press('Play');
    await expect.poll(() => video.newest()).toMatchObject({ playing: true, currentTime: 0 });
    video.emit('statusChange', { status: 'error' });
    await phone.waitFor('Video-Broken');
  },
);
