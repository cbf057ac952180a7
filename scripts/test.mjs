import { installBrowser } from './browser.mjs';
import { installPackages } from './install.mjs';

await Promise.all([installPackages(), installBrowser()]);
await import('tsx'); // from here on TypeScript files can be imported
await import('./checks.ts');
