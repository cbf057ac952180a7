import { readdirSync, readFileSync } from 'node:fs';
import { createServer, type IncomingMessage, request, type ServerResponse } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import path from 'node:path';
import type { Target } from '../src/platform/target';
import { originsOf } from '../src/settings/origins';

interface PageOptions {
  target: Target;
  settings: WalletSettings;
  /** The folder of the exported browser bundle, or the port of Metro's dev server on this machine. */
  app: string | number;
  /** The port of the server. By default it is any free one. */
  port?: number;
}

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
};

/** Returns the script that gives the bundle its target and its settings. */
export const pageScript = (target: Target, settings: WalletSettings): string =>
  `globalThis.walletPage = ${JSON.stringify({ target, settings })};\n`;

/** Adds a policy to index.html that allows only its own scripts, and requests to the hosts of the settings. */
export function pageWithPolicy(
  html: string,
  settings: WalletSettings,
  target: Target = 'web',
): string {
  const policy = [
    "default-src 'none'",
    "script-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    "font-src 'self'",
    "img-src 'self' data: blob: http: https:",
    "media-src 'self' data: blob: http: https:",
    `connect-src 'self' ${originsOf(settings).join(' ')}`,
    ...(target === 'ios' ? [`frame-src ${settings.portfolio.site}/`] : []),
    "manifest-src 'self'",
    "base-uri 'none'",
    "form-action 'none'",
  ];
  const emptyPolicy = /(http-equiv="Content-Security-Policy" content=")[^"]*/;
  if (!emptyPolicy.test(html))
    throw new Error('public/index.html has no element for the security policy.');
  return html.replace(emptyPolicy, `$1${policy.join('; ')}`);
}

/** Serves the app as one of its targets. Each target needs a port of its own, so that they share no storage. */
export async function servePages({ target, settings, app, port = 0 }: PageOptions) {
  const script = pageScript(target, settings);
  const files = typeof app === 'number' ? new Map<string, string>() : filesOf(app);

  const server = createServer((incoming, response) => {
    const url = new URL(incoming.url ?? '/', 'http://page');
    response.setHeader('X-Content-Type-Options', 'nosniff');
    response.setHeader('Referrer-Policy', 'no-referrer');
    response.setHeader('Content-Security-Policy', "frame-ancestors 'self'");
    response.setHeader('Cache-Control', 'no-cache');

    if (url.pathname === '/page.js') return send(response, '.js', script);
    if (url.pathname === '/phone') {
      return send(response, '.html', readFileSync(path.join(__dirname, 'phone.html')));
    }
    if (typeof app === 'number') return forward(incoming, response, app);

    const opensPage = incoming.headers.accept?.includes('text/html');
    const file = files.get(url.pathname) ?? (opensPage ? files.get('/index.html') : undefined);
    if (!file) return void response.writeHead(404).end();
    const content = readFileSync(file);
    if (file === files.get('/index.html')) {
      return send(response, '.html', pageWithPolicy(content.toString(), settings, target));
    }
    const hasHash = /[0-9a-f]{32}/.test(url.pathname);
    if (hasHash) response.setHeader('Cache-Control', 'max-age=31536000, immutable');
    send(response, path.extname(file), content);
  });
  // Metro tells the page about saved changes over a web socket.
  server.on('upgrade', (incoming, socket, head) => {
    if (typeof app !== 'number') return socket.destroy();
    const metro = connect(app, '127.0.0.1', () => {
      const headers = Object.entries(incoming.headers).map(([name, value]) => `${name}: ${value}`);
      metro.write(`GET ${incoming.url} HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n`);
      metro.write(head);
      metro.pipe(socket).pipe(metro);
    });
    metro.on('error', () => socket.destroy());
    socket.on('error', () => metro.destroy());
  });

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });
  return {
    /** The origin contains "localhost", since passkeys do not work with an IP address. */
    origin: `http://localhost:${(server.address() as AddressInfo).port}`,
    stop: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

/** Returns the files of a folder by their URL paths. The server delivers no other file. */
function filesOf(folder: string): Map<string, string> {
  const entries = readdirSync(folder, { recursive: true, withFileTypes: true });
  return new Map(
    entries
      .filter((entry) => entry.isFile())
      .map((entry) => path.join(entry.parentPath, entry.name))
      .map((file) => [encodeURI(`/${path.relative(folder, file).replaceAll('\\', '/')}`), file]),
  );
}

function send(response: ServerResponse, extension: string, body: string | Buffer): void {
  response.setHeader('Content-Type', types[extension] ?? 'application/octet-stream');
  response.end(body);
}

function forward(incoming: IncomingMessage, response: ServerResponse, port: number): void {
  const { method, url, headers } = incoming;
  const outgoing = request({ port, host: '127.0.0.1', method, path: url, headers }, (received) => {
    response.writeHead(received.statusCode ?? 502, received.headers);
    received.pipe(response);
  });
  outgoing.on('error', () => response.writeHead(502).end('Metro does not respond.'));
  incoming.pipe(outgoing);
}
