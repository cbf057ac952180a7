// Animations run as on a phone: in a second engine, which knows of the app only what is copied to it.
// So a worklet that calls an ordinary function, or uses what was never captured, fails here as well.
// This follows the insides of react-native-worklets 0.10: expect to mend it with an upgrade.

const { lenient, nothing, turboModule } = require('./fakes');

const ui = host.uiEngine;
/** For each reference that was handed out: how it makes its value in an engine. */
const makers = new WeakMap();
const refer = (make, reference = { __serializableRef: true }) => {
  makers.set(reference, make);
  return reference;
};
const unpack = (reference, engine) => reference && makers.get(reference)(engine);
/** Makes the value once for each engine. */
const kept = (make) => {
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

/** How each kind of value crosses from one engine to the other. */
const copies = {
  String: same,
  Number: same,
  Boolean: same,
  BigInt: same,
  HostObject: same,
  Undefined: () => same(undefined),
  Null: () => same(null),
  Array: (items, keep) => refer(keep ? kept(list(items)) : list(items)),
  Object: (members, keep) => refer(keep ? kept(record(members)) : record(members)),
  LEGACY: (members) => refer(record(members)),
  Set: (items) => refer((engine) => new engine.Set(list(items)(engine))),
  Map: (keys, items) =>
    refer(
      (engine) =>
        new engine.Map(keys.map((key, i) => [unpack(key, engine), unpack(items[i], engine)])),
    ),
  RegExp: (source, flags) => refer((engine) => new engine.RegExp(source, flags)),
  Worklet: (members) => refer(kept(unpacked(members))),
  Initializer: (members) => refer(kept(unpacked(members))),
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
  loadUnpackers(...texts) {
    // Each comes as its code, its place and its source map.
    for (let i = 0; i < texts.length; i += 3) ui.eval(`(${texts[i]}\n).call({ __closure: {} })`);
  },
  createShareable(_engine, initial, _now, decorate) {
    const original = kept(() =>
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
  _updateProps: nothing,
  _dispatchCommand: nothing,
  _maybeFlushUIUpdatesQueue: nothing,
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
