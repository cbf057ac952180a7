// The packages for push, attribution and crash reports. A build without their keys does not contain them.
const { asyncNoop, emitDeviceEvent } = require('../fakes');

/** All calls to these packages: "Module.method", then the arguments. */
const calls = [];

/** The value of each constant is its name. */
const constants = new Proxy({}, { get: (_, name) => name });

function vendorModule(name, members = {}) {
  const get = (_, method) => {
    if (method === 'getConstants') return () => constants;
    return (...args) => {
      calls.push([`${name}.${String(method)}`, ...args]);
      return members[method]?.(...args);
    };
  };
  nativeModuleProxy[name] = new Proxy({}, { get });
}

vendorModule('CleverTapReact', { isPushPermissionGranted: (respond) => respond(null, false) });
vendorModule('RNAppsFlyer', { initSdkWithPromise: asyncNoop, logEventWithPromise: asyncNoop });
vendorModule('PCAppsFlyer');
vendorModule('Instabug');
vendorModule('IBGAPM');
vendorModule('IBGBugReporting');
vendorModule('IBGCrashReporting');
vendorModule('IBGFeatureRequests');
vendorModule('IBGReplies');
vendorModule('IBGSessionReplay');
vendorModule('IBGSurveys');

module.exports = {
  calls,
  allowPush: () => emitDeviceEvent('CleverTapPushPermissionResponseReceived', { accepted: true }),
};
