/**
 * Worklets, the functions for the UI thread, contain their own source code as a string. Only phones need
 * it, so the browser build omits it. The preset cannot pass this option to the worklets plugin: the plugin
 * is added here instead.
 */
module.exports = (api) => {
  const forBrowser = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', forBrowser ? { worklets: false, reanimated: false } : {}]],
    plugins: forBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
  };
};
