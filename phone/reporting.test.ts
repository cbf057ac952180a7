import { expect, test } from 'vitest';
import { previewReports } from '../sandbox/previewReports';
import { seeds } from '../sandbox/seeds';
import { reportingBundle } from '../scripts/bundle';
import { bundlePath } from './engine';
import { PIN, startPhone } from './phone';

test('android: push, attribution and crash reports start, and receive no secrets', async () => {
  const phone = await startPhone('android', bundlePath('android', await reportingBundle()));
  const { calls, allowPush } = phone.fake<{ calls: unknown[][]; allowPush(): void }>('reporting');
  const expectCall = (...call: unknown[]) =>
    expect
      .poll(() => calls.map((recorded) => recorded.slice(0, call.length)), { timeout: 30_000 })
      .toContainEqual(call);

  await expectCall('Instabug.init', previewReports.crashToken);
  await expectCall('Instabug.setReproStepsConfig', ...Array(3).fill('reproStepsDisabled'));
  await expectCall('IBGSessionReplay.setEnabled', false);
  await expectCall('IBGBugReporting.setAutoScreenRecordingEnabled', false);
  await expectCall('IBGBugReporting.setEnabledAttachmentTypes', false, false, false, false);
  // Neither service may show its own questions over the wallet: one could ask for the phrase.
  await expectCall('IBGSurveys.setEnabled', false);
  await expectCall('CleverTapReact.discardInAppNotifications', true);
  await expectCall('RNAppsFlyer.initSdkWithPromise', {
    devKey: previewReports.attributionKey,
    onInstallConversionDataListener: true,
  });

  await phone.logIn(seeds.alice.phrase);
  await expectCall('RNAppsFlyer.logEventWithPromise', 'af_login', {});
  await expectCall('CleverTapReact.promptForPushPermission', true);
  allowPush();
  await expectCall('CleverTapReact.createNotificationChannel', 'General');
  await expectCall('CleverTapReact.profileSet', { 'MSG-push': true });

  const everything = JSON.stringify(calls);
  expect(everything).not.toContain(seeds.alice.phrase.split(' ', 3).join(' '));
  expect(everything).not.toContain('PVT_K1');
  expect(everything).not.toContain(PIN);
  // The wallet does not record what the user does.
  expect(everything).not.toContain('CleverTapReact.recordEvent');
});
