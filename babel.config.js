/** Functions for the UI thread contain their own source code as a string, which browsers never use. */
module.exports = (api) => {
  const forBrowser = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', forBrowser ? { worklets: false, reanimated: false } : {}]],
    plugins: forBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
  };
};
