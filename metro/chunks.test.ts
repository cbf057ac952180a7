import { expect, test } from 'vitest';
import { type Graph, splitIntoChunks } from './chunks';

/** In `a: 'b ~c'` the module a imports b directly and c lazily. Modules in capitals are large. */
const graphOf = (modules: Record<string, string>): Graph =>
  Object.fromEntries(
    Object.entries(modules).map(([name, list]) => {
      const names = list.split(' ').filter(Boolean);
      const isLazy = (imported: string) => imported.startsWith('~');
      const imports = names.filter((imported) => !isLazy(imported));
      const lazyImports = names.filter(isLazy).map((imported) => imported.slice(1));
      return [name, { imports, lazyImports, size: /^[A-Z]/.test(name) ? 100_000 : 100 }];
    }),
  );

/** Returns the files that an entry downloads, each as the list of its modules. */
function downloads(modules: Record<string, string>, entry: string): string[] {
  return splitIntoChunks(graphOf(modules), 'root')
    .filter(({ entries }) => entries.includes(entry))
    .map((chunk) => chunk.modules.sort().join(' '));
}

const app = {
  root: 'react ~home ~send ~swap',
  home: 'react list button ~settings',
  settings: 'list button',
  send: 'button ETHERS',
  swap: 'ETHERS',
  react: '',
  list: '',
  button: '',
  ETHERS: '',
};

test.each([
  ['the root downloads no lazy modules', 'root', ['react root']],
  ['an entry does not download what only other entries share', 'home', ['button home list']],
  ['a large library is a shared file, a small module is copied', 'send', ['button send', 'ETHERS']],
  ['modules that were loaded on the only path to an entry are left out', 'settings', ['settings']],
])('%s', (_, entry, files) => {
  expect(downloads(app, entry)).toEqual(files);
});

test('an entry downloads the modules that were not loaded on every path to it', () => {
  const twoPaths = {
    ...app,
    swap: '~confirm',
    confirm: '~settings',
    settings: 'button ~about',
    about: 'list button',
  };
  expect(downloads(twoPaths, 'settings')).toEqual(['button settings']);
  expect(downloads(twoPaths, 'about')).toEqual(['about list']);
});
