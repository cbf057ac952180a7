// The owner must allow the use of the camera. Tests send the QR codes that it reads.
const { expoModule, expoView } = require('../fakes');

const permissions = {
  blocked: { granted: false, status: 'denied', canAskAgain: false },
  open: { granted: false, status: 'undetermined', canAskAgain: true },
  granted: { granted: true, status: 'granted', canAskAgain: true },
};
let permission = permissions.blocked;

expoModule('ExpoCamera', {
  getCameraPermissionsAsync: async () => permission,
  async requestCameraPermissionsAsync() {
    if (permission === permissions.open) permission = permissions.granted;
    return permission;
  },
});
expoView('ExpoCamera', ['barcodeScannerSettings'], ['BarcodeScanned']);

module.exports = {
  /** Simulates an owner who lets the app ask again in the system's settings. */
  unblock() {
    permission = permissions.open;
  },
};
