import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { expect, test } from './wallet';

const root = path.join(__dirname, '..');
const readme = readFileSync(path.join(root, 'README.md'), 'utf8');

test('npm start serves the three targets, and the Android phone at the URL in the README', async ({
  page,
}) => {
  // The default ports may be taken by a developer's own `npm start`.
  const port = 20_000 + 10 * (process.pid % 1000);
  const started = spawn('npm', ['start'], {
    cwd: root,
    env: { ...process.env, PORT: String(port) },
    detached: true,
  });
  let output = '';
  started.stdout.on('data', (chunk) => {
    output += chunk;
  });
  try {
    await expect.poll(() => output, { timeout: 120_000 }).toContain('Ctrl+C stops it.');
    const urls = output.match(/http:\/\/\S+(?=\n)/g)?.slice(0, 3) ?? [];
    expect(urls).toHaveLength(3);
    const withDefaultPort = (url = '') =>
      url.replace('127.0.0.1', 'localhost').replace(`${port + 1}`, '4101');
    expect(readme).toContain(`<${withDefaultPort(urls[0])}>`);
    for (const url of urls) {
      await page.goto(url);
      const isPhone = url.endsWith('/phone');
      const wallet = isPhone ? page.frameLocator('iframe') : page;
      const name = isPhone ? 'Login' : 'Get Started';
      await expect(wallet.getByRole('button', { name })).toBeVisible();
    }
  } finally {
    if (started.pid) process.kill(-started.pid);
  }
});
