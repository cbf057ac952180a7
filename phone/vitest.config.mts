import { defineConfig } from 'vitest/config';

export default defineConfig({
  root: import.meta.dirname,
  cacheDir: '../node_modules/.vite-phone',
  resolve: { tsconfigPaths: true },
  test: { globalSetup: './setup.ts', testTimeout: 120_000 },
});
