// These globals come from Hermes and React Native's runtime, and not from the language.

const { Buffer } = require('node:buffer');
const { noop, toArrayBuffer } = require('./fakes');

globalThis.HermesInternal = { hasPromise: () => true };
globalThis.TextEncoder = class TextEncoder {
  encode(text = '') {
    return new Uint8Array(toArrayBuffer(Buffer.from(text)));
  }
};

const WARNING = 2;

globalThis.RN$Bridgeless = true;
globalThis.RN$registerCallableModule = noop;
globalThis.__nativeComponentRegistry__hasComponent = () => true;
globalThis.RN$LegacyInterop_UIManager_getConstants = () => ({});
globalThis.RN$LegacyInterop_UIManager_getConstantsForViewManager = noop;
globalThis.nativeLoggingHook = (text, level) => level >= WARNING && host.report(text);
globalThis.nativePerformanceNow = () => host.now();

// A release build sets `debug` to a logger that writes nothing. The setter below ignores it, so that
// this logger can report errors to the test.
const error = (...parts) => host.report(parts.map((part) => part?.stack ?? part).join(' '));
Object.defineProperty(globalThis, 'debug', { get: () => ({ log: noop, error }), set: noop });
