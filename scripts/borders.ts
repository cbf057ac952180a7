import path from 'node:path';

/** The layers, from the lowest to the highest. A file may import from its own layer and from lower ones. */
const layers = [
  'libs/http',
  'libs/chain-constants',
  'libs/bridge',
  'libs/evm',
  'libs/tavro-client',
  'libs/chain-api',
  'src/types',
  'src/theme',
  'src/platform',
  'src/settings',
  'src/translations',
  'src/lib',
  'src/services',
  'src/repositories',
  'src/store',
  'src/hooks',
  'src/components',
  'src/screens',
  'src/navigation',
];

/** The app must not import these folders. They may import the whole app. */
const tools = ['sandbox', 'e2e', 'phone', 'kit', 'scripts'];

/** Only `src/platform` may import these packages, which access keys, files or sensors. */
const devicePackages = [
  '@react-native-async-storage/async-storage',
  'clevertap-react-native',
  'expo-camera',
  'expo-clipboard',
  'expo-contacts',
  'expo-file-system',
  'expo-haptics',
  'expo-image-manipulator',
  'expo-image-picker',
  'expo-local-authentication',
  'expo-media-library',
  'expo-network',
  'expo-screen-capture',
  'expo-secure-store',
  'instabug-reactnative',
  'react-native-appsflyer',
  'react-native-quick-crypto',
];

/**
 * Only these may import React Native's `Text`. All other files use `@/components/UI/Text`, which has the
 * wallet's font and colour. `src/platform` cannot import that, because it is a lower layer.
 */
const nativeTextUsers = ['src/components/UI/Text.tsx', 'src/platform'];

const isIn = (file: string, folder: string) => `${file}/`.startsWith(`${folder}/`);
const layerOf = (file: string) => layers.findIndex((layer) => isIn(file, layer));
const flowOf = (file: string) => /^src\/screens\/([^/]+)\//.exec(file)?.[1];

/** Matches static imports, re-exports, `import()` and `require()`, as the formatter writes them. */
const importPattern =
  /^(?:import|export) (?<names>[^;'=]*?)(?:from )?'(?<module>[^']+)'|\b(?:import|require)\(\s*'(?<called>[^']+)'/gm;

/** Returns an imported file's path from the project's root, or the name of a package. */
function resolve(file: string, module: string): string {
  if (module.startsWith('.')) return path.posix.join(path.posix.dirname(file), module);
  return module.replace(/^@\//, 'src/').replace(/^@libs\//, 'libs/');
}

function brokenRule(file: string, imported: string, names: string): string | undefined {
  if (layerOf(imported) > layerOf(file)) {
    return `${layers[layerOf(file)]} must not import ${layers[layerOf(imported)]}`;
  }
  if (tools.some((folder) => isIn(imported, folder))) return 'only tests may import this';
  const flow = flowOf(file);
  const importedFlow = flowOf(imported);
  if (flow && importedFlow && flow !== importedFlow) {
    return 'a flow must not import another: move what they share to src/components or src/hooks';
  }
  if (devicePackages.some((name) => isIn(imported, name)) && !isIn(file, 'src/platform')) {
    return 'only src/platform talks to the device';
  }
  const importsText = imported === 'react-native' && /(?<!type |as )\bText\b/.test(names);
  if (importsText && !nativeTextUsers.some((user) => isIn(file, user))) {
    return 'import Text from @/components/UI/Text';
  }
}

/** Returns the forbidden imports of a file. Biome looks for import cycles, even through types. */
export function borderViolations(file: string, source: string): string[] {
  if (/\.test\.tsx?$/.test(file)) return [];
  if (layerOf(file) < 0) {
    // Files directly in `src`, such as the polyfills, belong to no layer and may import everything.
    const isInFolder = file.split('/').length > 2;
    return isInFolder ? [`${file}: its folder is not a layer of scripts/borders.ts`] : [];
  }
  return [...source.matchAll(importPattern)].flatMap(({ groups = {}, index }) => {
    const module = groups.module ?? groups.called ?? '';
    const rule = brokenRule(file, resolve(file, module), groups.names ?? '');
    if (!rule) return [];
    const line = source.slice(0, index).split('\n').length;
    return [`${file}:${line} imports '${module}': ${rule}`];
  });
}
