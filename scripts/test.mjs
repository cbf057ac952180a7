import { installBrowser } from './browser.mjs';
import { installPackages } from './install.mjs';

installPackages();
process.env.CHROMIUM = installBrowser();
await import('tsx'); // from here on TypeScript files can be imported
await import('./checks.ts');
