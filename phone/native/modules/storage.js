const { expoModule, turboModule } = require('../fakes');

const { disk } = host;

/** Creates a method that calls `work` for each item, and responds with the list of the results. */
const forEachItem = (work) => (items, respond) => setTimeout(() => respond(null, items.map(work)));

turboModule('RNCAsyncStorage', {
  multiGet: forEachItem((key) => [key, disk.get(`storage/${key}`) ?? null]),
  multiSet: forEachItem(([key, value]) => void disk.set(`storage/${key}`, value)),
  multiRemove: forEachItem((key) => void disk.delete(`storage/${key}`)),
});

const secretPath = (key, { keychainService }) => `secrets/${keychainService}/${key}`;

expoModule('ExpoSecureStore', {
  getValueWithKeyAsync: async (key, options) => disk.get(secretPath(key, options)) ?? null,
  setValueWithKeyAsync: async (value, key, options) =>
    void disk.set(secretPath(key, options), value),
  deleteValueWithKeyAsync: async (key, options) => void disk.delete(secretPath(key, options)),
  canUseBiometricAuthentication: () => true,
});

module.exports = { disk };
