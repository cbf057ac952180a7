// The app's files, and the photo library that takes copies of them.
const { expoModule, granted, toBuffer } = require('../fakes');

/** Contents by URI. */
const files = new Map();
/** By title: the file name and the contents of each asset. */
const albums = {};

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
  getPermissionsAsync: granted,
  Query: class {},
  Asset: Object.assign(class {}, {
    create: async (uri, { title }) => void albums[title].push(copy(uri)),
  }),
  Album: Object.assign(class {}, {
    get: async (title) => (albums[title] ? { title } : null),
    async create(title, uris) {
      albums[title] = uris.map(copy);
    },
  }),
});

module.exports = { albums, files };
