// The native parts of react-native-get-random-values and react-native-quick-crypto.

const { Buffer } = require('node:buffer');
const { createCipheriv, createDecipheriv, pbkdf2Sync, randomBytes } = require('node:crypto');
const { fakeObject, toArrayBuffer, toBuffer, turboModule } = require('../fakes');

const pbkdf2 = (secret, salt, iterations, length, hash) =>
  toArrayBuffer(pbkdf2Sync(toBuffer(secret), toBuffer(salt), iterations, length, hash));

function createCipher({ isCipher, cipherType, cipherKey, iv }) {
  const create = isCipher ? createCipheriv : createDecipheriv;
  const cipher = create(cipherType, toBuffer(cipherKey), toBuffer(iv));
  return {
    setAAD: (data) => Boolean(cipher.setAAD(toBuffer(data))),
    setAuthTag: (tag) => Boolean(cipher.setAuthTag(toBuffer(tag))),
    update: (data) => toArrayBuffer(cipher.update(toBuffer(data))),
    final: () => toArrayBuffer(cipher.final()),
    getAuthTag: () => toArrayBuffer(cipher.getAuthTag()),
  };
}

function createKeyHandle() {
  let key;
  return {
    init(_kind, data) {
      key = data.slice(0);
      return true;
    },
    exportKey: () => key.slice(0),
    getSymmetricKeySize: () => key.byteLength,
    keyDetail: () => ({ length: key.byteLength * 8 }),
  };
}

const hybridObjects = {
  Utils: () => ({ stringToBuffer: (string) => toArrayBuffer(Buffer.from(string)) }),
  Pbkdf2: () => ({ pbkdf2Sync: pbkdf2, pbkdf2: async (...args) => pbkdf2(...args) }),
  KeyObjectHandle: createKeyHandle,
  CipherFactory: () => ({ createCipher }),
};

turboModule('NitroModules', {
  install() {
    globalThis.NitroModulesProxy = fakeObject({
      createHybridObject: (name) => hybridObjects[name]?.() ?? {},
      box: (object) => ({ unbox: () => object }),
    });
  },
});
turboModule('QuickBase64');
turboModule('RNGetRandomValues', {
  getRandomBase64: (length) => randomBytes(length).toString('base64'),
});
