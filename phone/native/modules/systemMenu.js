// The view of modules/system-menu, whose events are sent by tests.
const { expoModule, expoView, isAndroid } = require('../fakes');

if (!isAndroid) {
  expoModule('SystemMenu');
  expoView('SystemMenu', ['rows'], ['Choose', 'Visibility']);
}
