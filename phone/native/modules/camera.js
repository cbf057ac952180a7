// At first the app has no permission to use the camera, and cannot ask for it. Tests send the QR
// codes that the camera reads.
const { expoModule, expoView } = require('../fakes');

const permissions = {
  blocked: { granted: false, status: 'denied', canAskAgain: false },
  undetermined: { granted: false, status: 'undetermined', canAskAgain: true },
  granted: { granted: true, status: 'granted', canAskAgain: true },
};
let permission = permissions.blocked;

expoModule('ExpoCamera', {
  getCameraPermissionsAsync: async () => permission,
  async requestCameraPermissionsAsync() {
    if (permission === permissions.undetermined) permission = permissions.granted;
    return permission;
  },
});
expoView('ExpoCamera', ['barcodeScannerSettings'], ['BarcodeScanned']);

module.exports = {
  /** Simulates a user who has changed the system's settings, so that the app may ask again. */
  unblock() {
    permission = permissions.undetermined;
  },
};
