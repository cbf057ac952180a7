import { installBrowser, installPackages } from './install.mjs';

const installed = await Promise.all([installPackages(), installBrowser()]);
if (installed.includes(false)) process.exit(1);
await import('tsx'); // This makes it possible to import TypeScript files.
await import('./checks.ts');
