import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { seeds } from '../sandbox/seeds';
import { browserBundle, exportWeb } from '../scripts/bundle';
import { servePages } from '../scripts/pages';
import { openHome, watchTransfers } from './sending';
import { expect, test } from './wallet';

const types: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript' };

/** Serves the files of a folder, like any web server that hosts the web build. */
async function serveFiles(folder: string) {
  const server = createServer((request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://page');
    const file = path.join(folder, pathname === '/' ? 'index.html' : decodeURI(pathname));
    try {
      const content = readFileSync(file);
      response.setHeader('Content-Type', types[path.extname(file)] ?? 'application/octet-stream');
      response.end(content);
    } catch {
      response.writeHead(404).end();
    }
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return { url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`, server };
}

test('the web build can log in and pay', async ({ page, sandbox, servers }, info) => {
  const folder = info.outputPath('web');
  await exportWeb({ folder, settings: servers.sandbox.settings });
  const { url, server } = await serveFiles(folder);
  const transfers = await watchTransfers(sandbox);
  const flow = await openHome(page, 'web', seeds.alice, url);
  await flow.open('NVX Network');
  await flow.toAccount('bruno');
  await flow.enter('1.5');
  await flow.send.click();
  await expect(flow.result).toContainText('Sent 1.5 NVX to bruno!');
  expect(await transfers()).toMatchObject([{ to: 'bruno', quantity: '1.5000 NVX' }]);
  server.close();
});

const typeOfPhone = () => typeof globalThis.previewPhone;

test('the web build for users cannot run as a simulated phone', async ({ page, servers }) => {
  const { settings } = servers.sandbox;
  const app = await browserBundle('users');
  const webBuild = await servePages({ target: 'android', settings, app });

  await page.goto(webBuild.origin);
  await expect(page.getByRole('button', { name: 'Get Started' })).toBeVisible();
  expect(await page.evaluate(typeOfPhone)).toBe('undefined');

  // The bundle of the other tests can run as one, so the check above would have noticed it.
  await page.goto('/');
  await expect(page.getByTestId('StartScreen-Wrapper')).toBeVisible();
  expect(await page.evaluate(typeOfPhone)).toBe('object');
  await webBuild.stop();
});
