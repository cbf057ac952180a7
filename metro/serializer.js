// Writes the browser build in the chunks that chunks.js computes. This depends on the internals of
// @expo/metro-config 57, and may have to be adapted at an upgrade.

const path = require('node:path');
const { Chunk } = require('@expo/metro-config/build/serializer/serializeChunks');
const { splitIntoChunks } = require('./chunks');

/** @returns {import('./chunks').Graph} */
function describeGraph(graph, nameOf) {
  const described = {};
  for (const module of graph.dependencies.values()) {
    const imported = [...module.dependencies.values()].filter(({ absolutePath }) =>
      graph.dependencies.has(absolutePath),
    );
    const namesOf = (isLazy) =>
      imported
        .filter(({ data }) => Boolean(data.data.asyncType) === isLazy)
        .map(({ absolutePath }) => nameOf(absolutePath));
    const size = module.output[0].data.code.length;
    described[nameOf(module.path)] = { imports: namesOf(false), lazyImports: namesOf(true), size };
  }
  return described;
}

/** Returns a script that runs before the app, and tells lazyImport.js which files each module needs. */
function chunkList(chunks, idOf) {
  const byModule = {};
  for (const [index, { entries }] of chunks.entries()) {
    for (const id of entries.map(idOf)) byModule[id] = [...(byModule[id] ?? []), index];
  }
  const files = chunks.map(({ file }) => `/${file}`);
  const code = `globalThis.__lazyChunks=${JSON.stringify({ files, byModule })};`;
  return {
    path: 'lazy-chunks',
    dependencies: new Map(),
    getSource: () => Buffer.from(code),
    output: [{ type: 'js/script/virtual', data: { code, lineCount: 1, map: [] } }],
  };
}

async function writeChunks(config, entryFile, preModules, graph, options) {
  const nameOf = (file) => path.relative(options.projectRoot, file).replaceAll(path.sep, '/');
  const byName = new Map([...graph.dependencies].map(([file, module]) => [nameOf(file), module]));
  // lazyImport.js loads the files, so Expo must not list any for `import()`.
  const noLazyChunks = { get: () => ({ isAsync: false }) };

  async function write({ entries, modules }, scriptsBefore) {
    const isFirst = scriptsBefore !== undefined;
    const name = entries.length > 1 ? '/shared.js' : byName.get(entries[0]).path;
    const content = modules.map((module) => byName.get(module));
    const isAsync = !isFirst;
    const isVendor = false;
    const chunk = new Chunk(name, content, graph, options, isAsync, isVendor, isFirst);
    chunk.preModules = new Set(scriptsBefore);
    const file = chunk.getFilename(chunk.getStableChunkSource(config));
    const filenames = new Map([[chunk, file]]);
    const artifacts = await chunk.serializeToAssetsAsync(config, noLazyChunks, filenames, {
      includeSourceMaps: options.serializerOptions.includeSourceMaps,
    });
    return { file, entries, modules, artifacts };
  }

  const described = describeGraph(graph, nameOf);
  const [root, ...others] = splitIntoChunks(described, nameOf(entryFile));
  const lazy = await Promise.all(others.map((chunk) => write(chunk)));
  const list = chunkList(lazy, (name) => options.createModuleId(byName.get(name).path));
  const written = [await write(root, [...preModules, list]), ...lazy];

  // scripts/loading.ts reads this report. Like the source maps, it is not delivered to users.
  const chunks = written.map(({ artifacts, ...chunk }) => chunk);
  const source = JSON.stringify({ graph: described, chunks });
  const report = {
    filename: 'chunks.json',
    originFilename: '',
    type: 'json',
    metadata: {},
    source,
  };
  return [...written.flatMap(({ artifacts }) => artifacts), report];
}

/** Replaces the chunks of Expo's serializer, which still prepares the modules, styles and assets. */
function withOwnChunks(config) {
  const expoSerializer = config.customSerializer;
  return Object.assign(async (entryFile, preModules, graph, given) => {
    const serializerOptions = { ...given.serializerOptions, splitChunks: false };
    const context = { platform: 'web', environment: 'client' };
    const createModuleId = (file) => given.createModuleId(file, context);
    const options = { ...given, serializerOptions, createModuleId };

    const whole = await expoSerializer(entryFile, preModules, graph, {
      ...options,
      serializerOptions: { ...serializerOptions, includeSourceMaps: false },
    });
    const scripts = await writeChunks(config, entryFile, preModules, graph, options);
    const others = whole.artifacts.filter(({ type }) => type !== 'js');
    return { ...whole, artifacts: [...scripts, ...others] };
  }, expoSerializer);
}

module.exports = { withOwnChunks };
