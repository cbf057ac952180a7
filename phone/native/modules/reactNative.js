const { isAndroid, turboModule } = require('../fakes');
const { WINDOW } = require('../views');

const screen = { ...WINDOW, scale: 3, fontScale: 1 };
const insets = { top: 47, right: 0, bottom: 34, left: 0 };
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
turboModule('StatusBarManager', { HEIGHT: insets.top });
turboModule('RNCSafeAreaContext', {
  initialWindowMetrics: { insets, frame: { x: 0, y: 0, ...WINDOW } },
});

turboModule(isAndroid ? 'NativeAnimatedModule' : 'NativeAnimatedTurboModule');
turboModule('ImageLoader');
turboModule('KeyboardObserver');
turboModule('NativeReactNativeFeatureFlagsCxx');
turboModule('RNGestureHandlerModule');
turboModule('Vibration');
