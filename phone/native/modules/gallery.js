// The app's files, and the photo library that copies them.
const { expoModule, granted, toBuffer } = require('../fakes');

/** The contents of the files by their URIs. */
const files = new Map();
/** The assets of each album, by its title. An asset consists of a URI and the file's contents. */
const albums = {};
const assetsWithoutAlbum = [];
/** The value is "limited" if the user of an iPhone shares only some photos. The app cannot use albums then. */
let accessPrivileges = 'all';

function requireAlbums() {
  if (accessPrivileges !== 'all') throw new Error('Missing MEDIA_LIBRARY permissions.');
}

class Path {
  #uri;
  constructor(uri) {
    this.#uri = uri;
  }
  get uri() {
    return this.#uri;
  }
  validatePath() {}
}

class FileSystemFile extends Path {
  get exists() {
    return files.has(this.uri);
  }
  write(bytes) {
    files.set(this.uri, toBuffer(bytes).toString());
  }
  delete() {
    files.delete(this.uri);
  }
}

expoModule('FileSystem', {
  documentDirectory: 'file:///documents/',
  FileSystemFile,
  FileSystemDirectory: Path,
});

function copy(uri) {
  if (!files.has(uri)) throw new Error(`There is no file ${uri}`);
  return { uri, text: files.get(uri) };
}

expoModule('ExpoMediaLibraryNext', {
  getPermissionsAsync: async () => ({ ...(await granted()), accessPrivileges }),
  Query: class {},
  Asset: Object.assign(class {}, {
    create: async (uri, album) =>
      void (album ? albums[album.title] : assetsWithoutAlbum).push(copy(uri)),
  }),
  Album: Object.assign(class {}, {
    async get(title) {
      requireAlbums();
      return albums[title] ? { title } : null;
    },
    async create(title, uris) {
      requireAlbums();
      albums[title] = uris.map(copy);
    },
  }),
});

module.exports = {
  albums,
  assetsWithoutAlbum,
  files,
  limitAccess() {
    accessPrivileges = 'limited';
  },
};
