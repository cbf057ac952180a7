// Implements `import()` in the browser build by loading all files that a module needs in parallel. The
// first script contains their list, which serializer.js writes.

const loadScript = (file) =>
  globalThis[`${globalThis.__METRO_GLOBAL_PREFIX__ ?? ''}__loadBundleAsync`](file);

module.exports = async (moduleId) => {
  const { files, byModule } = globalThis.__lazyChunks;
  await Promise.all((byModule[moduleId] ?? []).map((index) => loadScript(files[index])));
  return require.importAll(moduleId);
};
