// Expo's `fetch`, which can reach only the sandbox.

const { Buffer } = require('node:buffer');
const { EventEmitter, expoModule, toArrayBuffer, toBuffer } = require('../fakes');

async function send(url, { method, headers }, body) {
  if (!host.isSandbox(url)) throw new Error(`Request to an outside host: ${url}`);
  const response = await host.fetch(url, { method, headers, body: body && toBuffer(body) });
  return {
    status: response.status,
    statusText: response.statusText,
    headers: Array.from(response.headers, (header) => [...header]),
    body: Buffer.from(await response.arrayBuffer()),
  };
}

/** The keys are the `NativeResponse` objects from which the app reads, the values what the sandbox has sent. */
const received = new WeakMap();

class NativeResponse extends EventEmitter {
  get status() {
    return received.get(this).status;
  }
  get statusText() {
    return received.get(this).statusText;
  }
  get _rawHeaders() {
    return received.get(this).headers;
  }
  async text() {
    return received.get(this).body.toString();
  }
  async arrayBuffer() {
    return toArrayBuffer(received.get(this).body);
  }
}

/** The options of all requests. */
const requests = [];

class NativeRequest {
  constructor(response) {
    this.response = response;
  }
  start(url, init, body) {
    requests.push(init);
    return new Promise((resolve, reject) => {
      this.cancel = () => reject(new Error('Fetch request has been canceled'));
      send(url, init, body).then(
        host.withCrashReport((response) => {
          received.set(this.response, response);
          resolve();
        }),
        host.withCrashReport((error) => reject(new Error(error.message))),
      );
    });
  }
}

expoModule('ExpoFetchModule', { NativeRequest, NativeResponse });

module.exports = { requests };
