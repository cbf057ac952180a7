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

/** Returns for each entry the modules that it needs and that are not loaded on every path to it. */
function missingModules(graph, root) {
  const closures = new Map([[root, closureOf(graph, root)]]);
  const present = new Map([[root, new Set()]]);
  const pending = new Set([root]);
  for (const importer of pending) {
    pending.delete(importer);
    const own = [...closures.get(importer)];
    const loaded = new Set([...present.get(importer), ...own]);
    for (const entry of new Set(own.flatMap((module) => graph[module].lazyImports))) {
      if (!closures.has(entry)) closures.set(entry, closureOf(graph, entry));
      const before = present.get(entry);
      const always = before ? new Set([...before].filter((module) => loaded.has(module))) : loaded;
      if (always.size === before?.size) continue;
      present.set(entry, always);
      pending.add(entry);
    }
  }
  return [...closures].map(([entry, modules]) => ({
    entry,
    modules: [...modules].filter((module) => !present.get(entry).has(module)),
  }));
}

/**
 * Splits the app so that an `import()` downloads nothing that it does not need. Metro would put
 * everything that any two lazy entries share into one file, for which all of them wait.
 *
 * @param {Graph} graph
 * @param {string} root
 * @returns {{ entries: string[], modules: string[] }[]} The first is the root's.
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
