import { fileURLToPath } from 'node:url';
import { transformAsync } from '@babel/core';
import { defineConfig } from 'vitest/config';
import pkg from './package.json' with { type: 'json' };

const pathOf = (file: string) => fileURLToPath(new URL(file, import.meta.url));
const extensions = [
  '.web.tsx',
  '.web.ts',
  '.web.mjs',
  '.web.js',
  '.mjs',
  '.js',
  '.tsx',
  '.ts',
  '.jsx',
  '.json',
];

// React Native packages are written for Metro: they have files for each platform, JSX and Flow in .js
// files, and imports of images. So all of them are bundled once into node_modules/.vite.
const reactNativePackage =
  /^(expo-|react-native-|@react-native-|@react-navigation|@shopify|react-redux|@reduxjs)/;
const onlyForPhones = [
  'react-native-appsflyer',
  'react-native-quick-crypto',
  'react-native-nitro-modules',
  'react-native-quick-base64',
];
const bundled = [
  'react',
  'react/jsx-runtime',
  'react/jsx-dev-runtime',
  'react-dom',
  'react-dom/client',
  'react-native-web',
  'react-native-gesture-handler/ReanimatedSwipeable',
  '@testing-library/react',
  '@testing-library/user-event',
  ...Object.keys(pkg.dependencies).filter(
    (name) => reactNativePackage.test(name) && !onlyForPhones.includes(name),
  ),
];
/** Removes the Flow types from .js files. */
const flow = {
  name: 'flow',
  async transform(code: string, id: string) {
    if (!/\.js$/.test(id) || !/@flow/.test(code.slice(0, 600))) return;
    const result = await transformAsync(code, {
      filename: id,
      configFile: false,
      babelrc: false,
      plugins: ['@babel/plugin-transform-flow-strip-types', '@babel/plugin-syntax-jsx'],
    });
    return { code: result?.code ?? code, moduleType: 'jsx' as const };
  },
};
const rolldownOptions = {
  plugins: [flow],
  shimMissingExports: true,
  moduleTypes: { '.js': 'jsx' as const, '.png': 'dataurl' as const },
  resolve: { extensions },
};

/** Compiles the worklets of Reanimated in the project's own files. */
const worklets = {
  name: 'worklets',
  enforce: 'pre' as const,
  async transform(code: string, id: string) {
    if (
      id.includes('node_modules') ||
      !/\.tsx?$/.test(id) ||
      !/reanimated|gesture-handler/.test(code)
    )
      return;
    const result = await transformAsync(code, {
      filename: id,
      configFile: false,
      babelrc: false,
      sourceMaps: true,
      plugins: ['react-native-worklets/plugin'],
      parserOpts: { plugins: ['typescript', 'jsx'] },
    });
    return { code: result?.code ?? code, map: result?.map };
  },
};

const server = { deps: { inline: [/\.png/, /\.vite\//] } };
const deps = { optimizer: { client: { enabled: true, include: bundled, rolldownOptions } } };

export default defineConfig({
  plugins: [worklets],
  resolve: {
    alias: [
      { find: /^react-native$/, replacement: 'react-native-web' },
      { find: /^react-native\/Libraries\/.*/, replacement: pathOf('./vitest.stub.mjs') },
      { find: /^qrcode$/, replacement: 'qrcode/lib/browser.js' },
      { find: /^@\//, replacement: pathOf('./src/') },
      { find: /^@libs\//, replacement: pathOf('./libs/') },
    ],
    extensions,
  },
  define: { __DEV__: 'true', 'process.env.EXPO_OS': '"web"' },
  test: {
    projects: [
      {
        // Unit tests, whose files share one module graph per worker.
        extends: true,
        test: {
          name: 'unit',
          isolate: false,
          environment: 'happy-dom',
          // Without this, happy-dom first asks whether a request is allowed, and loses an abort during that question.
          environmentOptions: {
            happyDOM: { settings: { fetch: { disableSameOriginPolicy: true } } },
          },
          setupFiles: ['./vitest.setup.ts'],
          include: ['{src,libs,metro,sandbox,scripts}/**/*.test.{ts,tsx}'],
          exclude: ['**/*.sandbox.test.*'],
          server,
          deps,
        },
      },
      {
        // Tests against the sandbox. Each file has its own sandbox and its own module graph.
        extends: true,
        test: {
          name: 'sandbox',
          isolate: true,
          environment: 'happy-dom',
          setupFiles: ['./vitest.setup.ts', './sandbox/vitest.setup.ts'],
          include: ['{src,libs,sandbox}/**/*.sandbox.test.{ts,tsx}'],
          testTimeout: 60_000,
          server,
          deps,
        },
      },
    ],
  },
});
