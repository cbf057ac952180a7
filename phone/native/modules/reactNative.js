const { isAndroid, turboModule } = require('../fakes');
const { WINDOW, WINDOW_METRICS } = require('../views');

const screen = { ...WINDOW, scale: 3, fontScale: 1 };
const { measure, measureInWindow, measureLayout } = nativeFabricUIManager;

turboModule('PlatformConstants', {
  reactNativeVersion: { major: 0, minor: 86, patch: 3 },
  ...(isAndroid ? { Version: 35 } : { osVersion: '18.0', interfaceIdiom: 'phone' }),
});
turboModule('DeviceInfo', { Dimensions: { window: screen, screen } });
turboModule('SourceCode', {
  scriptURL: isAndroid ? 'assets://index.android.bundle' : 'file:///main.jsbundle',
});
turboModule('ExceptionsManager', {
  reportException: ({ message, stack, isFatal }) =>
    isFatal && host.report(`The app crashed: ${message} in ${stack[0]?.methodName}`),
});
turboModule('NativeMicrotasksCxx', { queueMicrotask: (work) => host.microtask(work) });
turboModule('NativeIdleCallbacksCxx', {
  requestIdleCallback: (work) => setTimeout(() => work({ timeRemaining: () => 50 })),
  cancelIdleCallback: clearTimeout,
});
turboModule('NativeDOMCxx', { measure, measureInWindow, measureLayout });
// Android can run the bundle before it has laid out the window.
turboModule('StatusBarManager', { HEIGHT: 0 });
turboModule('RNCSafeAreaContext', { initialWindowMetrics: isAndroid ? null : WINDOW_METRICS });

turboModule(isAndroid ? 'NativeAnimatedModule' : 'NativeAnimatedTurboModule');
turboModule('ImageLoader');
turboModule('KeyboardObserver');
turboModule('NativeReactNativeFeatureFlagsCxx');
turboModule('RNGestureHandlerModule');
turboModule('Vibration');
