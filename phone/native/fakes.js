// What the fakes in modules/ are made with. They stand for the Kotlin, Swift and C++ halves of the
// packages; the JavaScript halves are the bundle's own. A module that nobody fakes is missing on
// this phone, and code that requires it fails with its name.

const { Buffer } = require('node:buffer');

const isAndroid = host.os === 'android';
const nothing = () => {};
const done = async () => {};
const granted = async () => ({ granted: true, status: 'granted', canAskAgain: true });

/** Bytes are copied on their way to Node and back: neither side knows the other's classes. */
const toBuffer = (bytes) => Buffer.from(new Uint8Array(bytes));
const toArrayBuffer = (buffer) => new Uint8Array(buffer).buffer;

/** An object whose methods do nothing unless they are named. */
const lenient = (members = {}) =>
  new Proxy(
    { getConstants: () => members, ...members },
    { get: (known, name) => (name in known || typeof name === 'symbol' ? known[name] : nothing) },
  );

class EventEmitter {
  #listeners = [];
  addListener(event, listener) {
    this.#listeners.push({ event, listener });
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event, listener) {
    this.#listeners = this.#listeners.filter(
      (it) => it.event !== event || it.listener !== listener,
    );
  }
  removeAllListeners(event) {
    this.#listeners = this.#listeners.filter((it) => it.event !== event);
  }
  emit(event, ...args) {
    for (const it of this.#listeners) if (it.event === event) it.listener(...args);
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

/** Answers "getEnforcing(...): 'X' could not be found". */
function turboModule(name, members) {
  nativeModuleProxy[name] = lenient(members);
}

/** Answers "Cannot find native module 'X'". */
function expoModule(name, members) {
  expo.modules[name] = Object.assign(new EventEmitter(), members);
}

/** A view that is given these props, and sends these events: "Choose" reaches its `onChoose`. */
function expoView(name, props, events) {
  viewConfigs[name] = {
    validAttributes: Object.fromEntries(props.map((prop) => [prop, true])),
    directEventTypes: Object.fromEntries(
      events.map((event) => [`top${event}`, { registrationName: `on${event}` }]),
    ),
  };
}

/** How a turbo module tells the app of something. */
const emitDeviceEvent = host.guarded((event, payload) =>
  globalThis.__rctDeviceEventEmitter.emit(event, payload),
);

module.exports = {
  done,
  EventEmitter,
  emitDeviceEvent,
  expoModule,
  expoView,
  granted,
  isAndroid,
  lenient,
  nothing,
  toArrayBuffer,
  toBuffer,
  turboModule,
};
