// How `import()` works in the browser build. Metro puts what several lazy parts share into one file and
// has every page load that file at the start. Here it comes with the first lazy part instead
// (scripts/bundle.ts takes it out of the page), so that the first screen stays light.

let shared;

function loadShared(load) {
  const file = document.querySelector('meta[name="shared-parts"]')?.content;
  shared ??= file ? load(file) : Promise.resolve();
  shared.catch(() => {
    shared = undefined; // the next part tries again
  });
  return shared;
}

module.exports = async (moduleId, paths) => {
  const load = globalThis[`${globalThis.__METRO_GLOBAL_PREFIX__ ?? ''}__loadBundleAsync`];
  const part = paths?.[moduleId];
  await Promise.all([loadShared(load), part && load(part)]);
  return require.importAll(moduleId);
};
