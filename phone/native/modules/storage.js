const { Buffer } = require('node:buffer');
const { expoModule, turboModule } = require('../fakes');

const { disk } = host;

/** Android's storage holds 6 MB in all. */
const CAPACITY = host.os === 'android' ? 6 * 1024 * 1024 : Infinity;
/** Android cannot read back an item of more than 2 MB. */
const MAX_READABLE_BYTES = host.os === 'android' ? 2 * 1024 * 1024 : Infinity;

const storagePath = (key) => `storage/${key}`;
const sizeOf = (path) => Buffer.byteLength(path) + Buffer.byteLength(disk.get(path) ?? '');
const usedBytes = () =>
  [...disk.keys()]
    .filter((path) => path.startsWith(storagePath('')))
    .reduce((sum, path) => sum + sizeOf(path), 0);

function write([key, value]) {
  const path = storagePath(key);
  const before = disk.get(path);
  disk.set(path, value);
  if (usedBytes() <= CAPACITY) return;
  if (before === undefined) disk.delete(path);
  else disk.set(path, before);
  throw new Error('database or disk is full (code 13 SQLITE_FULL)');
}

function read(key) {
  const value = disk.get(storagePath(key)) ?? null;
  if (Buffer.byteLength(value ?? '') <= MAX_READABLE_BYTES) return [key, value];
  throw new Error('Row too big to fit into CursorWindow');
}

/** Creates a method that calls `work` for each item, and responds with the list of the results. */
const forEachItem = (work) => (items, respond) =>
  setTimeout(() => {
    let results;
    try {
      results = items.map(work);
    } catch ({ message }) {
      return respond({ message });
    }
    respond(null, results);
  });

turboModule('RNCAsyncStorage', {
  multiGet: forEachItem(read),
  multiSet: forEachItem(write),
  multiRemove: forEachItem((key) => void disk.delete(storagePath(key))),
});

const secretPath = (key, { keychainService }) => `secrets/${keychainService}/${key}`;

expoModule('ExpoSecureStore', {
  getValueWithKeyAsync: async (key, options) => disk.get(secretPath(key, options)) ?? null,
  setValueWithKeyAsync: async (value, key, options) =>
    void disk.set(secretPath(key, options), value),
  deleteValueWithKeyAsync: async (key, options) => void disk.delete(secretPath(key, options)),
  canUseBiometricAuthentication: () => true,
});

/** Fills the storage, so that only this number of bytes is free. */
function fillStorage(freeBytes) {
  const path = storagePath('filler');
  disk.delete(path);
  disk.set(path, '');
  disk.set(path, 'x'.repeat(Math.max(0, CAPACITY - usedBytes() - freeBytes)));
}

module.exports = { disk, fillStorage };
