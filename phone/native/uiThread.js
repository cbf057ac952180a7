// As on a phone, animations run in a second engine: the UI thread. Functions that run there are called
// worklets, and the values that they use are copied to that engine. So a worklet that calls an ordinary
// function, or uses a value that was not captured, fails here as well.
//
// This replaces the native part of react-native-worklets 0.10 and depends on its internals. It may have
// to be adapted when that package is upgraded.

const { fakeObject, noop, turboModule } = require('./fakes');

const ui = host.uiEngine;

/**
 * The package passes values between the engines as references. This map has the function that
 * creates a reference's value in an engine.
 */
const creators = new WeakMap();

function createReference(createIn, reference = { __serializableRef: true }) {
  creators.set(reference, createIn);
  return reference;
}

const unpack = (reference, engine) => reference && creators.get(reference)(engine);

/** Returns a function that creates the value only once for each engine. */
function oncePerEngine(createIn) {
  const values = new Map();
  return (engine) => {
    if (!values.has(engine)) values.set(engine, createIn(engine));
    return values.get(engine);
  };
}

const arrayOf = (items) => (engine) => engine.Array.from(items, (item) => unpack(item, engine));
const objectOf = (members) => (engine) =>
  engine.Object.fromEntries(
    Object.entries(members).map(([name, member]) => [name, unpack(member, engine)]),
  );
const workletOf = (members) => (engine) => engine.__valueUnpacker(objectOf(members)(engine));

function runOnUi(work) {
  const result = work();
  ui.__callMicrotasks?.();
  return result;
}
const runWorklet = (worklet) => runOnUi(() => unpack(worklet, ui)());
const runWorkletForResult = (worklet) => unpack(runWorklet(worklet), globalThis);

/** The app's functions by the objects that represent them on the UI thread. */
const appFunctions = new WeakMap();
/**
 * A synchronizable is a value that both engines share. For each reference to one, this map has
 * the value and the engine that uses the reference.
 */
const synchronizables = new WeakMap();

const unchanged = (value) => createReference(() => value);

/** The functions that create a reference to a value of each kind. */
const serializers = {
  String: unchanged,
  Number: unchanged,
  Boolean: unchanged,
  BigInt: unchanged,
  HostObject: unchanged,
  Undefined: () => unchanged(undefined),
  Null: () => unchanged(null),
  Array: (items, keepsCopy) =>
    createReference(keepsCopy ? oncePerEngine(arrayOf(items)) : arrayOf(items)),
  Object: (members, keepsCopy) =>
    createReference(keepsCopy ? oncePerEngine(objectOf(members)) : objectOf(members)),
  LEGACY: (members) => createReference(objectOf(members)),
  Set: (items) => createReference((engine) => new engine.Set(arrayOf(items)(engine))),
  Map: (keys, values) =>
    createReference(
      (engine) =>
        new engine.Map(keys.map((key, i) => [unpack(key, engine), unpack(values[i], engine)])),
    ),
  RegExp: (source, flags) => createReference((engine) => new engine.RegExp(source, flags)),
  Worklet: (members) => createReference(oncePerEngine(workletOf(members))),
  Initializer: (members) => createReference(oncePerEngine(workletOf(members))),
  Synchronizable: (reference) => reference,
  NonWorkletFunction(appFunction) {
    const createIn = (engine) => {
      if (engine !== ui) return appFunction;
      const remoteFunction = ui.__remoteFunctionUnpacker(appFunction.name);
      appFunctions.set(remoteFunction, appFunction);
      return createReference(createIn, remoteFunction);
    };
    return createReference(createIn);
  },
};

const worklets = fakeObject({
  loadUnpackers(...parts) {
    // Each unpacker has three parts: the code, its location and its source map.
    for (let i = 0; i < parts.length; i += 3) ui.eval(`(${parts[i]}\n).call({ __closure: {} })`);
  },
  createShareable(_engine, initial, _isSynchronous, decorate) {
    const createOnUi = oncePerEngine(() =>
      ui.__shareableHostUnpacker(unpack(initial, ui), unpack(decorate, ui)),
    );
    const reference = createReference((engine) => (engine === ui ? createOnUi(ui) : reference));
    return reference;
  },
  createSynchronizable(value) {
    const shared = { value };
    const createIn = (engine) => {
      const reference = createReference(createIn);
      synchronizables.set(reference, { shared, engine });
      return engine.__synchronizableUnpacker(reference);
    };
    return createIn(globalThis);
  },
  synchronizableGetDirty: (reference) => worklets.synchronizableGetBlocking(reference),
  synchronizableGetBlocking(reference) {
    const { shared, engine } = synchronizables.get(reference);
    return unpack(shared.value, engine);
  },
  synchronizableSetBlocking(reference, value) {
    synchronizables.get(reference).shared.value = value;
  },
  scheduleOnUI: (jobs) => setTimeout(() => runOnUi(() => unpack(jobs, ui).map((job) => job()))),
  scheduleOnRuntimeWithId: (_engine, worklet) => setTimeout(() => runWorklet(worklet)),
  runOnUISync: runWorkletForResult,
  runOnRuntimeSyncWithId: (_engine, worklet) => runWorkletForResult(worklet),
  scheduleOnRN: (remoteFunction, args) =>
    setTimeout(() => appFunctions.get(remoteFunction)(...(unpack(args, globalThis) ?? []))),
});
for (const [kind, serialize] of Object.entries(serializers)) {
  worklets[`createSerializable${kind}`] = serialize;
  ui[`_createSerializable${kind}`] = serialize;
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
    globalThis.__reanimatedModuleProxy = fakeObject({ getSettledUpdates: () => [] });
    return true;
  },
});
