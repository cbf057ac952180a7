import { installPackages } from './install.mjs';

await installPackages();
await import('tsx'); // from here on TypeScript files can be imported
await import('./serve.ts');
