// Expo modules, and our own, of which little more is asked than that they agree.

const { done, expoModule, granted, isAndroid, nothing } = require('../fakes');

expoModule('ExpoApplication', { nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1' });
expoModule('ExpoAsset', { downloadAsync: async (url) => url });
expoModule('ExpoCamera', {
  getCameraPermissionsAsync: granted,
  requestCameraPermissionsAsync: granted,
});
expoModule('ExpoClipboard', { setStringAsync: async () => true });
expoModule('ExpoFontLoader', { getLoadedFonts: () => [], loadAsync: done });
expoModule('ExpoHaptics', { impactAsync: done, notificationAsync: done });
expoModule('ExpoImage');
expoModule('ExpoLocalAuthentication', {
  getEnrolledLevelAsync: async () => 3,
  authenticateAsync: async () => ({ success: true }),
});
expoModule('ExpoNetwork', { getNetworkStateAsync: async () => ({ isConnected: true }) });
expoModule('ExpoScreenCapture', {
  preventScreenCapture: done,
  allowScreenCapture: done,
  ...(!isAndroid && { enableAppSwitcherProtection: done, disableAppSwitcherProtection: done }),
});
expoModule('ExpoWebBrowser', { openBrowserAsync: async () => ({ type: 'opened' }) });
expoModule('ExponentConstants');

if (isAndroid) expoModule('SteadyClock', { run: () => '1', milliseconds: () => host.now() });
else expoModule('AppExit', { exit: nothing });
