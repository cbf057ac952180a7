/** The packages for push, attribution and crash reports, by the setting in `reports` that each needs. */
const packagesByKey = {
  pushAccount: ['clevertap-react-native', '@clevertap/clevertap-expo-plugin'],
  attributionKey: ['react-native-appsflyer'],
  crashToken: ['instabug-reactnative'],
};

/**
 * Returns the packages that a build neither bundles nor links, since some of them start by themselves.
 * @param {WalletSettings} settings
 * @returns {string[]}
 */
const unusedPackages = ({ reports }) =>
  Object.entries(packagesByKey).flatMap(([key, names]) => (reports[key] ? [] : names));

module.exports = { unusedPackages };
