import { installBrowser, installPackages } from './install.mjs';

const installed = await Promise.all([installPackages(), installBrowser()]);
if (installed.includes(false)) process.exit(1);
await import('tsx'); // from here on TypeScript files can be imported
await import('./checks.ts');
