// The contacts and photos of the phone.

const { expoModule, granted } = require('../fakes');

expoModule('ExpoContactsNext', {
  getPermissionsAsync: granted,
  // biome-ignore lint/complexity/noStaticOnlyClass: the package extends it
  Contact: class {
    static getAllDetails = async () => [
      { id: '7', givenName: 'Anna', familyName: null, phones: [{ number: '+1 (200) 555-0100' }] },
    ];
  },
});

expoModule('ExponentImagePicker', {
  launchImageLibraryAsync: async () => ({ canceled: false, assets: [{ uri: 'file:///a.heic' }] }),
});

/** A photo of 4000 by 3000 pixels. Its "file" is the start of a JPEG, and its size. */
const image = (size) => ({
  ...size,
  release() {},
  saveAsync: async () => ({ base64: `/9j/${size.width}x${size.height}` }),
});
const context = (size) => ({ resize: context, renderAsync: async () => image(size) });
expoModule('ExpoImageManipulator', { manipulate: () => context({ width: 4000, height: 3000 }) });
