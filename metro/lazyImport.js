// `import()` in the browser build: all the files that a module needs are loaded side by side.
// serializer.js lists them in the first script.

const loadScript = (file) =>
  globalThis[`${globalThis.__METRO_GLOBAL_PREFIX__ ?? ''}__loadBundleAsync`](file);

module.exports = async (moduleId) => {
  const { files, byModule } = globalThis.__lazyChunks;
  await Promise.all((byModule[moduleId] ?? []).map((index) => loadScript(files[index])));
  return require.importAll(moduleId);
};
