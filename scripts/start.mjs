import { installPackages } from './install.mjs';

if (!(await installPackages())) process.exit(1);
await import('tsx'); // This makes it possible to import TypeScript files.
await import('./serve.ts');
