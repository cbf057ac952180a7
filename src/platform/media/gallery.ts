import { target } from '../target';

export interface MediaFile {
  /** The file name with its extension, without a path. */
  name: string;
  bytes: ArrayBuffer;
}

/** Saves an image or a video to the user's photo library. */
export type SaveToGallery = (file: MediaFile, albumName: string) => Promise<void>;

/** The photo library accepts only files, so this writes a temporary one. Not tried on a device. */
export const saveToGallery: SaveToGallery = async ({ name, bytes }, albumName) => {
  const [{ File, Paths }, { Album, Asset, getPermissionsAsync }] = await Promise.all([
    import('expo-file-system'),
    import('expo-media-library'),
  ]);
  const file = new File(Paths.document, name);
  try {
    file.write(new Uint8Array(bytes));
    // An iPhone that shares only chosen photos has no albums for the app.
    const hasAlbums =
      target === 'android' || (await getPermissionsAsync()).accessPrivileges === 'all';
    const album = hasAlbums ? await Album.get(albumName) : null;
    if (album) await Asset.create(file.uri, album);
    else if (hasAlbums) await Album.create(albumName, [file.uri]);
    else await Asset.create(file.uri);
  } finally {
    try {
      if (file.exists) file.delete();
    } catch (error) {
      debug.error('The temporary file could not be deleted', error);
    }
  }
};
