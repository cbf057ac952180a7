/**
 * The modules by their paths. `lazyImports` are those that a module loads with `import()`, and `size`
 * is in bytes.
 * @typedef {Record<string, { imports: string[], lazyImports: string[], size: number }>} Graph
 */

/** A smaller chunk is not worth a request, so its modules are copied into each chunk that needs them. */
const MIN_SHARED_CHUNK_BYTES = 12_000;

/** Returns the module and everything that it imports without `import()`. */
function closureOf(graph, entry) {
  const modules = new Set([entry]);
  for (const module of modules) for (const next of graph[module].imports) modules.add(next);
  return modules;
}

/**
 * Returns the modules that each entry has to load. An entry is the root, or a module that is loaded with
 * `import()`. Modules that are already loaded on every path to an entry are left out.
 */
function missingModules(graph, root) {
  const closures = new Map([[root, closureOf(graph, root)]]);
  /** The modules that are loaded on every path to an entry. */
  const alreadyLoaded = new Map([[root, new Set()]]);
  const pending = new Set([root]);
  for (const importer of pending) {
    pending.delete(importer);
    const own = [...closures.get(importer)];
    const onThisPath = new Set([...alreadyLoaded.get(importer), ...own]);
    for (const entry of new Set(own.flatMap((module) => graph[module].lazyImports))) {
      if (!closures.has(entry)) closures.set(entry, closureOf(graph, entry));
      const onOtherPaths = alreadyLoaded.get(entry);
      const onEveryPath = onOtherPaths
        ? new Set([...onOtherPaths].filter((module) => onThisPath.has(module)))
        : onThisPath;
      if (onEveryPath.size === onOtherPaths?.size) continue;
      alreadyLoaded.set(entry, onEveryPath);
      pending.add(entry);
    }
  }
  return [...closures].map(([entry, modules]) => ({
    entry,
    modules: [...modules].filter((module) => !alreadyLoaded.get(entry).has(module)),
  }));
}

/**
 * Splits the app so that an `import()` downloads only what it needs. Metro would put everything that any
 * two lazy entries share into one file, for which all of them would wait.
 *
 * @param {Graph} graph
 * @param {string} root
 * @returns {{ entries: string[], modules: string[] }[]} The first chunk is the root's.
 */
function splitIntoChunks(graph, root) {
  const needs = missingModules(graph, root);
  const neededBy = new Map();
  for (const { entry, modules } of needs) {
    for (const module of modules) neededBy.set(module, [...(neededBy.get(module) ?? []), entry]);
  }

  const groups = new Map();
  for (const [module, entries] of neededBy) {
    const key = entries.join('\n');
    if (!groups.has(key)) groups.set(key, { entries, modules: [] });
    groups.get(key).modules.push(module);
  }

  const own = new Map(needs.map(({ entry }) => [entry, { entries: [entry], modules: [] }]));
  const shared = [];
  for (const group of groups.values()) {
    const size = group.modules.reduce((sum, module) => sum + graph[module].size, 0);
    if (group.entries.length > 1 && size >= MIN_SHARED_CHUNK_BYTES) shared.push(group);
    else for (const entry of group.entries) own.get(entry).modules.push(...group.modules);
  }
  return [...own.values(), ...shared].filter(({ modules }) => modules.length > 0);
}

module.exports = { splitIntoChunks };
