import { readFileSync } from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Graph } from '../metro/chunks';

/** The limit for the compressed JavaScript before the first screen. */
const MAX_KILOBYTES = 450;

const ROOT = 'index.ts';

/**
 * The modules that are loaded with `import()` before a Norvix user sees the balances, and the root.
 * e2e/loading.spec.ts checks this list in a browser.
 */
const entriesBeforeBalances = [
  ROOT,
  'src/navigation/ImportAccountStack.tsx',
  'src/navigation/MainStack.tsx',
  'src/components/UI/Notifications.tsx',
  'src/services/networks/tavroPayService.ts',
  'src/repositories/webServices/responseSchemas.ts',
  'libs/chain-api/antelope.ts',
];

type Libraries = Record<string, RegExp>;

const notBeforeFirstScreen: Libraries = {
  reanimated: /node_modules\/react-native-reanimated\//,
  'gesture-handler': /node_modules\/react-native-gesture-handler\//,
  FlashList: /node_modules\/@shopify\/flash-list\//,
  zod: /node_modules\/zod\//,
  antelope: /node_modules\/@wharfkit\//,
};

const notBeforeBalances: Libraries = {
  ethers: /node_modules\/ethers\//,
  'the WalletConnect kit': /node_modules\/@(reown|walletconnect)\//,
  // The kit's modules for keys and addresses are needed on every network, so they are not listed.
  'the Tavro kit':
    /^libs\/tavro-client\/(tavro|core|apis|kit\/(codec|signing|spending|utxoSet))\.ts/,
  'the full chain client': /^libs\/chain-api\/full\//,
  'the video player': /node_modules\/expo-video\//,
  'another language': /^src\/translations\/(?!en\.)(\w+\/)?[a-z]{2}([-_]?[A-Z]\w+)?\.(ts|json)$/,
};

/** The report that metro/serializer.js adds to a browser bundle. The first chunk contains the root. */
export interface ChunkReport {
  graph: Graph;
  chunks: { file: string; entries: string[]; modules: string[] }[];
}

export const readChunkReport = (bundle: string): ChunkReport =>
  JSON.parse(readFileSync(path.join(bundle, 'chunks.json'), 'utf8'));

/** Returns each of the libraries that these entries import, with the shortest chain of imports to it. */
function importChains(graph: Graph, entries: string[], libraries: Libraries): string[] {
  const chains = new Map(entries.map((entry) => [entry, [entry]]));
  // This loop also reaches the modules that it adds to the map.
  for (const [module, chain] of chains) {
    const imports = graph[module]?.imports;
    if (!imports) throw new Error(`${module} is not in the bundle: update scripts/loading.ts.`);
    for (const imported of imports) {
      if (!chains.has(imported)) chains.set(imported, [...chain, imported]);
    }
  }
  return Object.entries(libraries).flatMap(([name, pattern]) => {
    const chain = [...chains].find(([module]) => pattern.test(module))?.[1];
    return chain ? `${name}:\n  ${chain.join('\n  → ')}` : [];
  });
}

/** Returns a message for each library that these entries import although the balances must not wait for it. */
export const heavyImports = (graph: Graph, entries: string[]): string[] =>
  importChains(graph, entries, notBeforeBalances).map((chain) => `The balances wait for ${chain}`);

/** Throws if a browser bundle loads too much before the first screen or the balances. */
export function checkLoading(bundle: string): { kilobytes: number } {
  const { graph, chunks } = readChunkReport(bundle);
  const problems = [
    ...importChains(graph, [ROOT], notBeforeFirstScreen).map(
      (chain) => `The first screen waits for ${chain}`,
    ),
    ...heavyImports(graph, entriesBeforeBalances),
  ];
  const firstScript = readFileSync(path.join(bundle, chunks[0]?.file ?? ''));
  const kilobytes = Math.ceil(gzipSync(firstScript, { level: 9 }).length / 1000);
  if (kilobytes > MAX_KILOBYTES) {
    problems.push(
      `${kilobytes} KB of JavaScript come before the first screen; the limit is ${MAX_KILOBYTES}. ` +
        `${path.join(bundle, 'chunks.json')} lists the modules, and which module imports each.`,
    );
  }
  if (problems.length > 0) throw new Error(problems.join('\n\n'));
  return { kilobytes };
}
