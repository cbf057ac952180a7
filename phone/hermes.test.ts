import { execFile } from 'node:child_process';
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';
import { bundlePath } from './engine';
import { phones } from './phone';

const compiler = path.join(
  import.meta.dirname,
  '../node_modules/hermes-compiler/hermesc',
  process.platform === 'darwin' ? 'osx-bin' : 'linux64-bin',
  'hermesc',
);

test.concurrent.each(phones)('%s: the Hermes compiler accepts the bundle', async (os) => {
  const args = ['-O0', '-w', '-emit-binary', '-out', '/dev/null', bundlePath(os)];
  const compiled = promisify(execFile)(compiler, args, { maxBuffer: 1e8 });
  // The whole message would quote the line of the error, which is a minified module.
  const problem = await compiled.then(
    () => undefined,
    ({ stderr, message }) => /error: .*/.exec(stderr)?.[0] ?? message,
  );
  expect(problem).toBeUndefined();
});

test.each(phones)("%s: WalletConnect's slow parser is in no bundle", async (os) => {
  // The parser searches for long numbers with this regular expression. `metro/safeJson.js` replaces it.
  expect(await readFile(bundlePath(os), 'utf8')).not.toContain('\\d{17,}');
});
