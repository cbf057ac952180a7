// The native view of modules/system-menu. Tests send its events.
const { expoModule, expoView, isAndroid } = require('../fakes');

if (!isAndroid) {
  expoModule('SystemMenu');
  expoView('SystemMenu', ['rows'], ['Choose', 'Visibility']);
}
