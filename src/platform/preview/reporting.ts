import type { ReportingSdks } from '../reporting/sdks';
import { ask } from './dialog';
import { previewPermission } from './permissions';

/** Creates fakes of the push, attribution and crash services. `record` receives every call to them. */
export function previewSdks(record: (call: string, ...values: unknown[]) => void): ReportingSdks {
  const permission = previewPermission('notifications');
  const isGranted = async () => (await permission.check()) === 'granted';
  const answerListeners = new Set<(isGranted: boolean) => void>();
  const recorded =
    (call: string) =>
    (...values: unknown[]) =>
      record(call, ...values);
  const neverReports = () => () => {};

  return {
    push: {
      discardInAppMessages: recorded('push.discardInAppMessages'),
      registerForPush: recorded('push.registerForPush'),
      createNotificationChannel: recorded('push.createNotificationChannel'),
      async promptForPushPermission(withFallbackToSettings) {
        const wasBlocked = (await permission.check()) === 'blocked';
        const answer = (await isGranted()) || (await permission.request()) === 'granted';
        // The phone no longer asks, so the service tells the user where to allow notifications.
        if (wasBlocked && withFallbackToSettings) {
          await ask({ title: "Allow notifications in the phone's settings", choices: ['Close'] });
        }
        for (const listener of answerListeners) listener(answer);
      },
      onPermissionAnswer(listener) {
        answerListeners.add(listener);
        return () => answerListeners.delete(listener);
      },
      isPushPermissionGranted: isGranted,
      profileSet: recorded('push.profileSet'),
      profileSetMultiValues: recorded('push.profileSetMultiValues'),
      recordEvent: recorded('push.recordEvent'),
    },
    attribution: {
      init: async (options) => record('attribution.init', options),
      onInstallConversionData: neverReports,
      onAppOpenAttribution: neverReports,
      logEvent: async (name, values) => record('attribution.logEvent', name, values),
    },
    crashes: {
      init: recorded('crashes.init'),
      logEvent: recorded('crashes.logEvent'),
      show: () => void ask({ title: 'Report a problem', choices: ['Close'] }),
      addPrivateView: () => record('crashes.addPrivateView'),
    },
  };
}
