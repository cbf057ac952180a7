// The phone has one contact and one photo.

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

/** An image whose "file" contains the beginning of a JPEG and the size in pixels. */
const image = (size) => ({
  ...size,
  release() {},
  saveAsync: async () => ({ base64: `/9j/${size.width}x${size.height}` }),
});
const context = (size) => ({ resize: context, renderAsync: async () => image(size) });
expoModule('ExpoImageManipulator', { manipulate: () => context({ width: 4000, height: 3000 }) });
