const { emitDeviceEvent, turboModule } = require('../fakes');

let state = 'active';
turboModule('AppState', { initialAppState: state });

module.exports = {
  isInBackground: () => state === 'background',
  /** Sends the app to the "background", or back to the front with "active". */
  change(newState) {
    state = newState;
    emitDeviceEvent('appStateDidChange', { app_state: state });
  },
};
