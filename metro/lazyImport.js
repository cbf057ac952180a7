// Implements `import()` in the browser build: all files that a module needs are loaded in parallel.
// serializer.js writes the list of these files into the first script.

const loadScript = (file) =>
  globalThis[`${globalThis.__METRO_GLOBAL_PREFIX__ ?? ''}__loadBundleAsync`](file);

module.exports = async (moduleId) => {
  const { files, byModule } = globalThis.__lazyChunks;
  await Promise.all((byModule[moduleId] ?? []).map((index) => loadScript(files[index])));
  return require.importAll(moduleId);
};
