const { reportingPackagesWithoutKey } = require('./scripts/reportingPackages');
const { chosenSettings } = require('./scripts/settings');

const notLinked = { platforms: { android: null, ios: null } };

module.exports = {
  dependencies: Object.fromEntries(
    reportingPackagesWithoutKey(chosenSettings().settings).map((name) => [name, notLinked]),
  ),
};
