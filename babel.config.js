/** Functions that run on the UI thread carry their own source text along, which browsers never use. */
module.exports = (api) => {
  const forBrowser = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', forBrowser ? { worklets: false, reanimated: false } : {}]],
    plugins: forBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
  };
};
