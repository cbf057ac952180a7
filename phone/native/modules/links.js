const { emitDeviceEvent, isAndroid, turboModule } = require('../fakes');

/** The URLs that the app has handed to the system. */
const opened = [];

turboModule(isAndroid ? 'IntentAndroid' : 'LinkingManager', {
  getInitialURL: async () => null,
  openURL: async (url) => void opened.push(url),
  openSettings: async () => void opened.push('settings'),
});

module.exports = { opened, receive: (url) => emitDeviceEvent('url', { url }) };
