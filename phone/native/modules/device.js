// These modules of Expo and of the wallet need little more than a successful result.

const { asyncNoop, expoModule, isAndroid } = require('../fakes');

expoModule('ExpoApplication', { nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1' });
expoModule('ExpoAsset', { downloadAsync: async (url) => url });
expoModule('ExpoClipboard', { setStringAsync: async () => true });
expoModule('ExpoFontLoader', { getLoadedFonts: () => [], loadAsync: asyncNoop });
expoModule('ExpoHaptics', { impactAsync: asyncNoop, notificationAsync: asyncNoop });
expoModule('ExpoImage');
expoModule('ExpoLocalAuthentication', {
  getEnrolledLevelAsync: async () => 3,
  authenticateAsync: async () => ({ success: true }),
});
expoModule('ExpoNetwork', { getNetworkStateAsync: async () => ({ isConnected: true }) });
expoModule('ExpoScreenCapture', {
  preventScreenCapture: asyncNoop,
  allowScreenCapture: asyncNoop,
  ...(!isAndroid && {
    enableAppSwitcherProtection: asyncNoop,
    disableAppSwitcherProtection: asyncNoop,
  }),
});
expoModule('ExpoWebBrowser', { openBrowserAsync: async () => ({ type: 'opened' }) });
expoModule('ExponentConstants');

// `run` is an id that changes whenever the phone is switched on, and `milliseconds` counts from then.
if (isAndroid) expoModule('MonotonicClock', { run: () => '1', milliseconds: () => host.now() });

let hasExited = false;
expoModule('AppExit', {
  exit() {
    hasExited = true;
  },
});

module.exports = { hasExited: () => hasExited };
