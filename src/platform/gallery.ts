export interface MediaFile {
  /** With its extension, and no path. */
  name: string;
  bytes: ArrayBuffer;
}

/** Keeps an image or a video where the user finds their own. */
export type SaveToGallery = (file: MediaFile, albumName: string) => Promise<void>;

/** The gallery takes only files, so there is one for a moment. Untried on a device. */
export const saveToGallery: SaveToGallery = async ({ name, bytes }, albumName) => {
  const [{ File, Paths }, { Album, Asset }] = await Promise.all([
    import('expo-file-system'),
    import('expo-media-library'),
  ]);
  const file = new File(Paths.document, name);
  try {
    file.write(new Uint8Array(bytes));
    const album = await Album.get(albumName);
    await (album ? Asset.create(file.uri, album) : Album.create(albumName, [file.uri]));
  } finally {
    try {
      if (file.exists) file.delete();
    } catch (error) {
      debug.error('A downloaded file could not be deleted', error);
    }
  }
};
