import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import vm from 'node:vm';

export type Os = 'android' | 'ios';

export interface EngineOptions {
  os: Os;
  /** The file with the app's JavaScript. */
  bundle: string;
  /** The only origin that the app may send requests to. */
  sandboxOrigin: string;
  /** The stored data, which survives a restart. */
  disk: Map<string, string>;
  /** Called for crashes, warnings, logged errors and system dialogs. */
  report(problem: string): void;
}

/** The time from one frame to the next. */
export const FRAME_MS = 16;

const NATIVE = path.join(__dirname, 'native');
/** The host of the sandbox in settings/sandbox.json. */
const BUNDLED_HOST = '127.0.0.1:4100';

/** The globals that Node's engine has and Hermes lacks. */
const NOT_IN_HERMES = `
  WebAssembly SharedArrayBuffer Atomics FinalizationRegistry Iterator RegExp.escape
  Array.fromAsync Array.prototype.toSorted Object.groupBy Map.groupBy
  ArrayBuffer.prototype.resize ArrayBuffer.prototype.transfer
  Uint8Array.fromBase64 Uint8Array.prototype.toBase64 Uint8Array.prototype.setFromBase64
  Uint8Array.fromHex Uint8Array.prototype.toHex Uint8Array.prototype.setFromHex
  Uint8Array.__proto__.prototype.toSorted Uint8Array.__proto__.prototype.toReversed
  Uint8Array.__proto__.prototype.with Intl.supportedValuesOf
  Intl.PluralRules Intl.ListFormat Intl.RelativeTimeFormat Intl.DisplayNames Intl.Locale Intl.Segmenter`;

type Callback = (...args: unknown[]) => void;

/** Returns the path of a release build's JavaScript, which is one file. */
export function bundlePath(os: Os, buildFolder = process.env.PHONE_BUNDLES ?? ''): string {
  const folder = path.join(buildFolder, '_expo/static/js', os);
  return path.join(folder, readdirSync(folder).find((name) => name.endsWith('.js')) ?? '');
}

/** Runs a phone's bundle in an engine without the globals of browsers and Node. */
export function startEngine({ os, bundle, sandboxOrigin, disk, report }: EngineOptions) {
  const cleanups: (() => void)[] = [];
  let isRunning = true;

  /** Wraps a function of the app that Node calls, so that its errors are reported as crashes. */
  const withCrashReport =
    (work: Callback): Callback =>
    (...args) => {
      try {
        if (isRunning) work(...args);
      } catch (error) {
        report(`The app crashed: ${(error as Error).stack}`);
      }
    };
  /** Returns `setTimeout` or `setInterval` for the app. */
  const timerWithCrashReport =
    (start: (work: Callback, ms: number, ...args: unknown[]) => NodeJS.Timeout) =>
    (work: Callback, ms = 0, ...args: unknown[]) => {
      const timer = start(withCrashReport(work), ms, ...args);
      cleanups.push(() => clearTimeout(timer));
      return Number(timer);
    };
  const startTimeout = timerWithCrashReport(setTimeout);

  const context = vm.createContext({
    atob,
    btoa,
    setTimeout: startTimeout,
    setInterval: timerWithCrashReport(setInterval),
    requestAnimationFrame: (frame: Callback) =>
      startTimeout(() => frame(performance.now()), FRAME_MS),
    clearTimeout,
    clearInterval,
    cancelAnimationFrame: clearTimeout,
  });
  // With `displayErrors` an error would quote the line where it occurred: a whole minified module.
  const run = (code: string, filename?: string) =>
    vm.runInContext(code, context, { filename, displayErrors: false });
  for (const name of NOT_IN_HERMES.trim().split(/\s+/)) run(`delete globalThis.${name}`);
  // Iterators have no `map`, `filter` and the like either.
  run(`{
    const iterators = Array.prototype.keys().__proto__.__proto__;
    for (const name of Object.getOwnPropertyNames(iterators)) delete iterators[name];
  }`);

  /** The files of native/ use this object under the name `host`. */
  const host = {
    os,
    disk,
    report,
    withCrashReport,
    fetch,
    /** The global object of a second engine, which runs the animations (see uiThread.js). */
    uiEngine: vm.runInNewContext('globalThis'),
    now: () => performance.now(),
    microtask: (work: Callback) => queueMicrotask(withCrashReport(work)),
    onStop: (cleanup: () => void) => cleanups.push(cleanup),
    isSandbox: (url: string) => new URL(url).host === new URL(sandboxOrigin).host,
  };
  const load = loaderFor(context, host);
  for (const file of ['hermes.js', 'views.js', 'uiThread.js']) load(path.join(NATIVE, file));
  const modules = path.join(NATIVE, 'modules');
  for (const file of readdirSync(modules)) load(path.join(modules, file));

  const code = readFileSync(bundle, 'utf8').replaceAll(BUNDLED_HOST, new URL(sandboxOrigin).host);
  const openScreen = () =>
    run(`RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {}, fabric: true })`);
  withCrashReport(() => {
    run(code, bundle);
    openScreen();
  })();

  return {
    /** Returns the exports of a file in native/. */
    exportsOf: <Exports>(name: string) => load(path.join(NATIVE, `${name}.js`)) as Exports,
    openScreen: withCrashReport(openScreen),
    closeScreen: withCrashReport(() => run('RN$stopSurface(1)')),
    stop() {
      isRunning = false;
      for (const cleanup of cleanups.splice(0)) cleanup();
    },
  };
}

/**
 * Returns a function that loads a file of native/. The file runs inside the engine, so that its arrays,
 * errors and promises have the app's own classes. It can still `require` Node's modules and packages.
 */
function loaderFor(parsingContext: vm.Context, host: object) {
  const loaded = new Map<string, { exports: unknown }>();
  return function load(filename: string): unknown {
    if (!loaded.has(filename)) {
      const nodeRequire = createRequire(filename);
      const require = (name: string) =>
        name.startsWith('.') ? load(nodeRequire.resolve(name)) : nodeRequire(name);
      const module = { exports: {} };
      const code = readFileSync(filename, 'utf8');
      const parameters = ['host', 'require', 'module'];
      const run = vm.compileFunction(code, parameters, { filename, parsingContext });
      run(host, require, module);
      loaded.set(filename, module);
    }
    return loaded.get(filename)?.exports;
  };
}
