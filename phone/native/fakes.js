// Functions for the fakes in modules/, which replace the Kotlin, Swift and C++ parts of packages. The
// packages' JavaScript is in the bundle. If a module has no fake, the code that requires it throws an
// error with the module's name. The object `host` comes from phone/engine.ts.

const { Buffer } = require('node:buffer');

const isAndroid = host.os === 'android';
const noop = () => {};
const asyncNoop = async () => {};
const granted = async () => ({ granted: true, status: 'granted', canAskAgain: true });

// Bytes are copied between Node and the app, because each has its own classes for them.
const toBuffer = (bytes) => Buffer.from(new Uint8Array(bytes));
const toArrayBuffer = (buffer) => new Uint8Array(buffer).buffer;

/** Creates an object with these members. Every other method can be called too, and does nothing. */
const fakeObject = (members = {}) =>
  new Proxy(
    { getConstants: () => members, ...members },
    { get: (known, name) => (name in known || typeof name === 'symbol' ? known[name] : noop) },
  );

class EventEmitter {
  #listeners = [];
  addListener(event, listener) {
    this.#listeners.push({ event, listener });
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event, listener) {
    this.#listeners = this.#listeners.filter(
      (entry) => entry.event !== event || entry.listener !== listener,
    );
  }
  removeAllListeners(event) {
    this.#listeners = this.#listeners.filter((entry) => entry.event !== event);
  }
  emit(event, ...args) {
    for (const entry of this.#listeners) if (entry.event === event) entry.listener(...args);
  }
}

const viewConfigs = {};

globalThis.nativeModuleProxy = {};
globalThis.expo = {
  EventEmitter,
  NativeModule: EventEmitter,
  SharedObject: class extends EventEmitter {
    release() {}
  },
  SharedRef: class extends EventEmitter {
    release() {}
  },
  getViewConfig: (name) => viewConfigs[name] ?? { validAttributes: {}, directEventTypes: {} },
  modules: {},
};

/** Adds the module that the error "getEnforcing(...): 'X' could not be found" asks for. */
function turboModule(name, members) {
  nativeModuleProxy[name] = fakeObject(members);
}

/** Adds the module that the error "Cannot find native module 'X'" asks for. */
function expoModule(name, members) {
  expo.modules[name] = Object.assign(new EventEmitter(), members);
}

/** Adds a view with these props and events. The event "Choose" calls the prop `onChoose`. */
function expoView(name, props, events) {
  viewConfigs[name] = {
    validAttributes: Object.fromEntries(props.map((prop) => [prop, true])),
    directEventTypes: Object.fromEntries(
      events.map((event) => [`top${event}`, { registrationName: `on${event}` }]),
    ),
  };
}

/** Sends an event from a turbo module to the app. */
const emitDeviceEvent = host.withCrashReport((event, payload) =>
  globalThis.__rctDeviceEventEmitter.emit(event, payload),
);

module.exports = {
  asyncNoop,
  EventEmitter,
  emitDeviceEvent,
  expoModule,
  expoView,
  fakeObject,
  granted,
  isAndroid,
  noop,
  toArrayBuffer,
  toBuffer,
  turboModule,
};
