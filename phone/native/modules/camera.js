// The camera, which its owner must allow first. A test sends the codes that it sees.
const { expoModule, expoView } = require('../fakes');

const answers = {
  blocked: { granted: false, status: 'denied', canAskAgain: false },
  open: { granted: false, status: 'undetermined', canAskAgain: true },
  granted: { granted: true, status: 'granted', canAskAgain: true },
};
let answer = answers.blocked;

expoModule('ExpoCamera', {
  getCameraPermissionsAsync: async () => answer,
  async requestCameraPermissionsAsync() {
    if (answer === answers.open) answer = answers.granted;
    return answer;
  },
});
expoView('ExpoCamera', ['barcodeScannerSettings'], ['BarcodeScanned']);

module.exports = {
  /** The owner has the phone ask again. */
  unblock() {
    answer = answers.open;
  },
};
