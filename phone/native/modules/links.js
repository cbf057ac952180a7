const { emitDeviceEvent, isAndroid, turboModule } = require('../fakes');

/** The URLs that the app has handed to the system. */
const opened = [];

turboModule(isAndroid ? 'IntentAndroid' : 'LinkingManager', {
  getInitialURL: async () => module.exports.launchLink,
  openURL: async (url) => void opened.push(url),
  openSettings: async () => void opened.push('settings'),
});

module.exports = { launchLink: null, opened, receive: (url) => emitDeviceEvent('url', { url }) };
