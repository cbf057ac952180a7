import { installPackages } from './install.mjs';

if (!(await installPackages())) process.exit(1);
await import('tsx'); // from here on TypeScript files can be imported
await import('./serve.ts');
