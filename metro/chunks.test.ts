import { expect, test } from 'vitest';
import { type Graph, splitIntoChunks } from './chunks';

/** In `a: 'b ~c'` the module a imports b directly and c lazily. Modules in capitals are large. */
const graphOf = (modules: Record<string, string>): Graph =>
  Object.fromEntries(
    Object.entries(modules).map(([name, list]) => {
      const names = list.split(' ').filter(Boolean);
      const imports = names.filter((it) => !it.startsWith('~'));
      const lazyImports = names.filter((it) => it.startsWith('~')).map((it) => it.slice(1));
      return [name, { imports, lazyImports, size: /^[A-Z]/.test(name) ? 100_000 : 100 }];
    }),
  );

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
  ['the root waits for nothing lazy', 'root', ['react root']],
  ['what only two others share is not loaded', 'home', ['button home list']],
  ['a large library is shared, a small module copied', 'send', ['button send', 'ETHERS']],
  ['what is loaded on the only path to it is left out', 'settings', ['settings']],
])('%s', (_, entry, files) => {
  expect(downloads(app, entry)).toEqual(files);
});

test('an entry loads what one of the paths to it lacks, also for the entries after it', () => {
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
