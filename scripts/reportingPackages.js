/** The packages for push, attribution and crash reports, by the field of `reports` that has their key. */
const packagesByKey = {
  pushAccount: ['clevertap-react-native', '@clevertap/clevertap-expo-plugin'],
  attributionKey: ['react-native-appsflyer'],
  crashToken: ['instabug-reactnative'],
};

/**
 * Returns the packages whose key the settings lack. A build neither bundles nor links them, since some would
 * start by themselves.
 * @param {WalletSettings} settings
 * @returns {string[]}
 */
const reportingPackagesWithoutKey = ({ reports }) =>
  Object.entries(packagesByKey).flatMap(([key, names]) => (reports[key] ? [] : names));

module.exports = { reportingPackagesWithoutKey };
