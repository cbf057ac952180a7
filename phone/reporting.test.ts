import { expect, test } from 'vitest';
import { previewReports } from '../sandbox/previewReports';
import { seeds } from '../sandbox/seeds';
import { reportingBundle } from '../scripts/bundle';
import { bundleOf } from './engine';
import { startPhone } from './phone';

test('android: push, attribution and crash reports start, and get no secret', async () => {
  const phone = await startPhone('android', bundleOf('android', await reportingBundle()));
  const { calls, allowPush } = phone.fake<{ calls: unknown[][]; allowPush(): void }>('reporting');
  const told = (...call: unknown[]) =>
    expect
      .poll(() => calls.map((it) => it.slice(0, call.length)), { timeout: 30_000 })
      .toContainEqual(call);

  await told('Instabug.init', previewReports.crashToken);
  await told('Instabug.setReproStepsConfig', ...Array(3).fill('reproStepsDisabled'));
  await told('IBGSessionReplay.setEnabled', false);
  await told('IBGBugReporting.setAutoScreenRecordingEnabled', false);
  await told('IBGBugReporting.setEnabledAttachmentTypes', false, false, false, false);
  await told('RNAppsFlyer.initSdkWithPromise', {
    devKey: previewReports.attributionKey,
    onInstallConversionDataListener: true,
  });

  await phone.logIn(seeds.alice.phrase);
  await told('RNAppsFlyer.logEventWithPromise', 'af_login', {});
  await told('CleverTapReact.promptForPushPermission', true);
  allowPush();
  await told('CleverTapReact.createNotificationChannel', 'General');
  await told('CleverTapReact.profileSet', { 'MSG-push': true });

  const everything = JSON.stringify(calls);
  expect(everything).not.toContain(seeds.alice.phrase.split(' ', 3).join(' '));
  expect(everything).not.toMatch(/PVT_K1|123456/);
  expect(everything).not.toContain('CleverTapReact.recordEvent');
});
