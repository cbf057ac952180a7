/** The vendors' packages, by the field of `reports` in the settings that each needs. */
const packagesByKey = {
  pushAccount: ['clevertap-react-native', '@clevertap/clevertap-expo-plugin'],
  attributionKey: ['react-native-appsflyer'],
  crashToken: ['instabug-reactnative'],
};

/**
 * The packages that a build neither bundles nor links: some of them would start by themselves.
 * @param {WalletSettings} settings
 * @returns {string[]}
 */
const unusedPackages = ({ reports }) =>
  Object.entries(packagesByKey).flatMap(([key, names]) => (reports[key] ? [] : names));

module.exports = { unusedPackages };
