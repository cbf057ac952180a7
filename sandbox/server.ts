/*
 * Runs an HTTP and WebSocket server on the loopback interface that passes requests to simulated
 * services. A request is read in full, then goes either to a control operation or to the service
 * with the longest matching name, where a fault set for that service may delay, replace or alter
 * the reply. Handlers and control operations share the world, clock, fault map, request log and
 * socket list of one `startSandbox` call. Tests therefore change the behaviour of later requests
 * by calling the control paths first.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { buffer } from 'node:stream/consumers';
import { type WebSocket, WebSocketServer } from 'ws';
import defaults from '../settings/sandbox.json';
import { Clock } from './clock';
import { type Fault, type LoggedRequest, SandboxControl } from './control';
import { Reply } from './reply';
import type { Service, ServiceRequest } from './service';
import { services } from './services';
import type { Mail } from './services/identity/outbox';
import { World } from './world';
import { worldOperations } from './worldOperations';

/**
 * Each occurrence of this text in the settings is replaced by the real host, so it must equal the
 * host written there. Otherwise the URLs would keep pointing to the wrong port.
 */
const DEFAULT_HOST = '127.0.0.1:4100';

export interface Sandbox {
  origin: string;
  /** settings/sandbox.json with this sandbox's own host and port. */
  settings: WalletSettings;
  control: SandboxControl;
  stop(): Promise<void>;
}

interface Options {
  /** A free port is taken by default. */
  port?: number;
  /** Called with each code that the identity service mails. */
  onMail?: (mail: Mail) => void;
}

/** Starts all simulated chains and services in this process. Only this machine can reach them. */
export async function startSandbox({ port = 0, onMail }: Options = {}): Promise<Sandbox> {
  const clock = new Clock();
  const faults = new Map<string, Fault>();
  // Reassigned by `reset`, so code must read this variable when a request arrives and not keep an
  // earlier value.
  let world = new World(clock);
  world.outbox.onMail = onMail;
  let log: LoggedRequest[] = [];
  /** Open sockets with the names of their services. */
  const sockets = new Map<WebSocket, string>();
  // Other faults, such as a mere `delay`, leave WebSockets open. The fault's `path` plays no part
  // here.
  const isDown = (name: string) => Boolean(faults.get(name)?.status || faults.get(name)?.hang);
  const closeSockets = (isAffected: (name: string) => boolean = () => true) => {
    for (const [socket, name] of sockets) if (isAffected(name)) socket.terminate();
  };

  // Copied first, because `sort` would reorder the shared `services` array.
  const longestNameFirst = [...services].sort((a, b) => b.name.length - a.name.length);
  const serviceAt = (path: string) =>
    longestNameFirst.find(({ name }) => path === `/${name}` || path.startsWith(`/${name}/`));

  const control: Record<string, (body: never) => unknown> = {
    reset() {
      closeSockets();
      clock.reset();
      faults.clear();
      log = [];
      world.stop();
      world = new World(clock);
    },
    fault({ service, fault }: { service: string; fault: Fault | null }) {
      const names = services
        .map(({ name }) => name)
        .filter((name) =>
          service.endsWith('*') ? name.startsWith(service.slice(0, -1)) : name === service,
        );
      if (names.length === 0) throw new Error(`The sandbox has no service "${service}".`);
      // Each service gets its own copy because `serve` counts `times` down in place. With a shared
      // object, a request to one service would use up the fault of another.
      for (const name of names) fault ? faults.set(name, { ...fault }) : faults.delete(name);
      closeSockets(isDown);
    },
    advance: ({ ms }: { ms: number }) => clock.advance(ms),
    // With `clear`, a request still in progress stays in the old array, so its end and status
    // never show up in the new log.
    requests({ clear }: { clear: boolean }) {
      const requests = log;
      if (clear) log = [];
      return requests;
    },
    run({ operation, args }: { operation: string; args: never[] }) {
      const run = worldOperations[operation];
      if (!run) throw new Error(`The sandbox has no operation "${operation}".`);
      return run(world, ...args);
    },
  };

  async function serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? '/', 'http://sandbox');
    const cors = {
      'Access-Control-Allow-Origin': '*',
      'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
      'Access-Control-Allow-Headers': 'Content-Type, Authorization, Accept',
      'Access-Control-Max-Age': '600',
    };
    // Strings and bytes go out unchanged, and other values as JSON. With `truncate`, the header
    // announces the full length but only half the bytes follow: of 11 bytes, 5 are sent before the
    // connection is destroyed, so the client sees an incomplete body.
    const send = ({ status, body, contentType, headers }: Reply, truncate = false) => {
      const isEncoded = typeof body === 'string' || body instanceof Uint8Array;
      const bytes = Buffer.from(isEncoded ? body : (JSON.stringify(body) ?? 'null'));
      response.writeHead(status, {
        ...cors,
        'Content-Type': contentType,
        'Content-Length': bytes.length,
        ...headers,
      });
      if (!truncate) return void response.end(bytes);
      response.write(bytes.subarray(0, bytes.length / 2), () => response.destroy());
    };

    // Preflight requests end here, so they neither appear in the log nor use up a fault's `times`.
    if (request.method === 'OPTIONS') return void response.writeHead(204, cors).end();
    const bytes = await buffer(request);
    const body = parseBody(bytes);

    // Handled before the faults and the log, so a fault can always be lifted and control calls
    // don't mix with the logged requests.
    if (url.pathname.startsWith('/control/')) {
      try {
        const operation = control[url.pathname.slice('/control/'.length)];
        if (!operation) return send(new Reply(404, { error: 'No such control operation' }));
        // `send` does not encode strings as JSON, so the result is encoded here.
        const result = JSON.stringify((await operation((body ?? {}) as never)) ?? null);
        return send(new Reply(200, result));
      } catch (error) {
        return send(new Reply(400, { error: (error as Error).message }));
      }
    }

    const service = serviceAt(url.pathname);
    if (!service) return send(new Reply(404, { error: `No service at ${url.pathname}` }));

    // The extra 1 is the leading slash: for "norvix/node1", the first 13 characters of
    // "/norvix/node1/v1/x" go and "/v1/x" remains.
    const path = url.pathname.slice(service.name.length + 1);
    const entry: LoggedRequest = {
      service: service.name,
      method: request.method ?? 'GET',
      path: path + url.search,
      start: Date.now(),
    };
    log.push(entry);
    // "close" also fires when a connection breaks before the response is complete, so aborted
    // requests get an end too.
    response.on('close', () => {
      entry.end = Date.now();
      entry.status = response.statusCode;
    });

    const serviceFault = faults.get(service.name);
    // `path` may be one prefix or a list. Without it, the empty prefix matches every path.
    const isAffected = [serviceFault?.path ?? ''].flat().some((start) => path.startsWith(start));
    const fault = isAffected ? serviceFault : undefined;
    // With `times` at 2, the first matching request lowers it to 1 and the second to 0, which
    // removes the fault. That second request still gets it through the local variable. Removing it
    // before the delay lets requests that arrive meanwhile pass normally.
    if (fault?.times !== undefined && --fault.times <= 0) faults.delete(service.name);
    if (fault?.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay));
    // The response stays open until the client gives up or `stop` closes the connection.
    if (fault?.hang) return;
    if (fault?.busy) return send(busy(fault.status));
    if (fault?.status !== undefined || fault?.body !== undefined) {
      return send(new Reply(fault.status ?? 200, fault.body ?? '', fault.contentType));
    }
    const { method = 'GET', headers } = request;
    const serviceRequest = { method, path, query: url.searchParams, headers, body, bytes, world };
    // Repeats the request's effects as if it had arrived twice. The first result is discarded,
    // even if it is an error.
    if (fault?.twice) await callService(service, serviceRequest);
    const reply = await callService(service, serviceRequest);
    send({ ...reply, headers: { ...reply.headers, ...fault?.headers } }, fault?.truncate);
  }

  const server = createServer((request, response) => {
    serve(request, response).catch((error) => response.destroy(error));
  });
  const webSocketServer = new WebSocketServer({ noServer: true });
  server.on('upgrade', (request, connection, head) => {
    const { pathname, searchParams: query } = new URL(request.url ?? '/', 'http://sandbox');
    const service = serviceAt(pathname);
    // Refused before the handshake, so the client sees a failed connection and not a socket that
    // opens and closes.
    if (!service?.connect || isDown(service.name)) return void connection.destroy();
    webSocketServer.handleUpgrade(request, connection, head, (socket) => {
      sockets.set(socket, service.name);
      // Without an "error" listener, a socket error would be thrown as an uncaught exception.
      socket.on('close', () => sockets.delete(socket)).on('error', () => socket.terminate());
      service.connect?.(socket, { path: pathname.slice(service.name.length + 1), query, world });
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });
  // With port 0 the system picks the port, so it is known only once the server listens.
  const host = `127.0.0.1:${(server.address() as AddressInfo).port}`;
  const origin = `http://${host}`;

  return {
    origin,
    settings: JSON.parse(JSON.stringify(defaults).replaceAll(DEFAULT_HOST, host)),
    control: new SandboxControl(origin),
    stop: () =>
      new Promise((resolve) => {
        world.stop();
        // The callback runs only after the last connection has ended. Idle and hanging requests
        // are cut by `closeAllConnections`, which does not cover upgraded connections, so the
        // WebSockets are closed separately.
        server.close(() => resolve());
        server.closeAllConnections();
        closeSockets();
      }),
  };
}

/**
 * `status` sets the HTTP status and the outer code, while the inner error keeps 429.
 */
function busy(status = 503): Reply {
  const error = { code: 429, name: 'Busy', what: 'Too many requests in flight', details: [] };
  return new Reply(status, { code: status, message: 'Busy', error });
}

/**
 * Turns each outcome into a `Reply`, including exceptions. Only undefined means 404: a null result
 * is sent with status 200.
 */
async function callService(service: Service, request: ServiceRequest): Promise<Reply> {
  const { method, path } = request;
  try {
    const result = await service.handle(request);
    if (result instanceof Reply) return result;
    return result === undefined
      ? new Reply(404, { error: `${service.name} has nothing at ${method} ${path}` })
      : new Reply(200, result);
  } catch (error) {
    return new Reply(500, { error: String((error as Error).stack ?? error) });
  }
}

/**
 * Text that is not valid JSON is returned as it is, so services can receive plain strings.
 */
function parseBody(bytes: Buffer): unknown {
  const text = bytes.toString();
  if (text === '') return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
