// The app's files, and the photo library that takes copies of them.
const { expoModule, granted, toBuffer } = require('../fakes');

/** Contents by URI. */
const files = new Map();
/** By title: the file name and the contents of each asset. */
const albums = {};
/** Assets in no album. */
const loose = [];
/** An iPhone's owner can share single photos only, and keep the albums to themselves. */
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
    create: async (uri, album) => void (album ? albums[album.title] : loose).push(copy(uri)),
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
  loose,
  files,
  limitAccess() {
    accessPrivileges = 'limited';
  },
};
