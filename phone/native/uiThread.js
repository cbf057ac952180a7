// As on a phone, animations run in a second engine, to which only captured values are copied. So a
// worklet that calls an ordinary function, or uses a value that was not captured, fails here as well.
// This depends on the internals of react-native-worklets 0.10, and may have to be adapted at an upgrade.

const { lenient, noop, turboModule } = require('./fakes');

const ui = host.uiEngine;
/** For each reference that the app was given, the function that creates its value in an engine. */
const makers = new WeakMap();
const refer = (make, reference = { __serializableRef: true }) => {
  makers.set(reference, make);
  return reference;
};
const unpack = (reference, engine) => reference && makers.get(reference)(engine);
/** Returns a function that creates the value only once for each engine. */
const memoized = (make) => {
  const values = new Map();
  return (engine) => values.get(engine) ?? values.set(engine, make(engine)).get(engine);
};
const list = (items) => (engine) => engine.Array.from(items, (item) => unpack(item, engine));
const record = (members) => (engine) =>
  engine.Object.fromEntries(
    Object.entries(members).map(([name, member]) => [name, unpack(member, engine)]),
  );
const unpacked = (members) => (engine) => engine.__valueUnpacker(record(members)(engine));
const same = (value) => refer(() => value);
const onUi = (work) => {
  const result = work();
  ui.__callMicrotasks?.();
  return result;
};
const run = (worklet) => onUi(() => unpack(worklet, ui)());
const runNow = (worklet) => unpack(run(worklet), globalThis);
const functions = new WeakMap();
const cells = new WeakMap();

/** The functions that copy each kind of value from one engine to the other. */
const copies = {
  String: same,
  Number: same,
  Boolean: same,
  BigInt: same,
  HostObject: same,
  Undefined: () => same(undefined),
  Null: () => same(null),
  Array: (items, keep) => refer(keep ? memoized(list(items)) : list(items)),
  Object: (members, keep) => refer(keep ? memoized(record(members)) : record(members)),
  LEGACY: (members) => refer(record(members)),
  Set: (items) => refer((engine) => new engine.Set(list(items)(engine))),
  Map: (keys, items) =>
    refer(
      (engine) =>
        new engine.Map(keys.map((key, i) => [unpack(key, engine), unpack(items[i], engine)])),
    ),
  RegExp: (source, flags) => refer((engine) => new engine.RegExp(source, flags)),
  Worklet: (members) => refer(memoized(unpacked(members))),
  Initializer: (members) => refer(memoized(unpacked(members))),
  Synchronizable: (reference) => reference,
  NonWorkletFunction(original) {
    const make = (engine) => {
      if (engine !== ui) return original;
      const standIn = refer(make, ui.__remoteFunctionUnpacker(original.name));
      functions.set(standIn, original);
      return standIn;
    };
    return refer(make);
  },
};

const worklets = lenient({
  loadUnpackers(...parts) {
    // Each unpacker has three parts: the code, its location and its source map.
    for (let i = 0; i < parts.length; i += 3) ui.eval(`(${parts[i]}\n).call({ __closure: {} })`);
  },
  createShareable(_engine, initial, _now, decorate) {
    const original = memoized(() =>
      ui.__shareableHostUnpacker(unpack(initial, ui), unpack(decorate, ui)),
    );
    const guest = refer((engine) => (engine === ui ? original(ui) : guest));
    return guest;
  },
  createSynchronizable(value) {
    const cell = { value };
    const make = (engine) => {
      const reference = refer(make);
      cells.set(reference, { cell, engine });
      return engine.__synchronizableUnpacker(reference);
    };
    return make(globalThis);
  },
  synchronizableGetDirty: (reference) => worklets.synchronizableGetBlocking(reference),
  synchronizableGetBlocking: (reference) =>
    unpack(cells.get(reference).cell.value, cells.get(reference).engine),
  synchronizableSetBlocking(reference, value) {
    cells.get(reference).cell.value = value;
  },
  scheduleOnUI: (jobs) => setTimeout(() => onUi(() => unpack(jobs, ui).map((job) => job()))),
  scheduleOnRuntimeWithId: (_engine, worklet) => setTimeout(() => run(worklet)),
  runOnUISync: runNow,
  runOnRuntimeSyncWithId: (_engine, worklet) => runNow(worklet),
  scheduleOnRN: (standIn, args) =>
    setTimeout(() => functions.get(standIn)(...(unpack(args, globalThis) ?? []))),
});
for (const [kind, copy] of Object.entries(copies)) {
  worklets[`createSerializable${kind}`] = ui[`_createSerializable${kind}`] = copy;
}

Object.assign(ui, {
  global: ui,
  _WORKLET: true,
  __DEV__: false,
  __RUNTIME_KIND: 2,
  __RUNTIME_NAME: 'UI',
  __workletsModuleProxy: worklets,
  __nativeRequestAnimationFrame: (frame) => setTimeout(() => frame(host.now()), 16),
  performance: { now: () => host.now() },
  _getAnimationTimestamp: () => host.now(),
  _updateProps: noop,
  _dispatchCommand: noop,
  _maybeFlushUIUpdatesQueue: noop,
});
globalThis._WORKLET = false;
turboModule('WorkletsModule', {
  installTurboModule() {
    globalThis.__workletsModuleProxy = worklets;
  },
});

turboModule('ReanimatedModule', {
  installTurboModule() {
    globalThis.__reanimatedModuleProxy = lenient({ getSettledUpdates: () => [] });
    return true;
  },
});
