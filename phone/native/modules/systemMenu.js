// The view of modules/system-menu. A test sends its events.
const { expoModule, expoView, isAndroid } = require('../fakes');

if (!isAndroid) {
  expoModule('SystemMenu');
  expoView('SystemMenu', ['rows'], ['Choose', 'Visibility']);
}
