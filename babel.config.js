/**
 * Compiles worklets for browsers without what only phones use: each function for the UI thread would
 * otherwise contain its own source code as a string.
 */
module.exports = (api) => {
  const forBrowser = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', forBrowser ? { worklets: false, reanimated: false } : {}]],
    plugins: forBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
  };
};
