import { fitWithin } from './fitWithin';

/**
 * Lets the user choose a photo, and returns it as a small JPEG file in base64, or undefined if none was
 * chosen. The file is encoded anew, so that it does not contain the place and time of the photo.
 *
 * @throws when the file is not an image that the device can read
 */
export type PickPhoto = (options: {
  /** The greatest length of the longer side, in pixels. */
  maxSize: number;
  /** The JPEG quality from 0 to 1. */
  quality: number;
}) => Promise<string | undefined>;

/** The system's picker needs no permission. This has not been tried on a device. */
export const pickPhoto: PickPhoto = async ({ maxSize, quality }) => {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const photo = (await launchImageLibraryAsync({ mediaTypes: 'images' })).assets?.[0];
  if (!photo) return undefined;
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  // The picker may not know the size, or may report the size before the photo is turned upright.
  const original = await ImageManipulator.manipulate(photo.uri).renderAsync();
  const small = await ImageManipulator.manipulate(original)
    .resize(fitWithin(original, maxSize))
    .renderAsync()
    .finally(() => original.release());
  const file = await small.saveAsync({ format: SaveFormat.JPEG, compress: quality, base64: true });
  return file.base64;
};
