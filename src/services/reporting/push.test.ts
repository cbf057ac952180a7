/*
 * Checks how the wish for notifications and the permission of the system together decide the saved
 * status. `start` builds the push class on real settings classes and connects it to a fake SDK
 * that all tests share. The tests set what the SDK reports as the permission, and play the user's
 * answer through `answerPermission`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as platform from '@/platform/target';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { SettingsManager } from '@/services/preferences/settingsManager';
import { type ENotificationsStatus, SettingsStorage } from '@/services/preferences/settingsStorage';
import { settings } from '@/settings/settings';
import { Clevertap } from './push';

/**
 * Replaced at each connection, so an answer reaches the push object that `start` connected last.
 */
let answerPermission = (_: boolean) => {};
const sdk = {
  discardInAppMessages: vi.fn(),
  registerForPush: vi.fn(),
  createNotificationChannel: vi.fn(),
  promptForPushPermission: vi.fn(),
  onPermissionAnswer: (listener: typeof answerPermission) => {
    answerPermission = listener;
    return () => {};
  },
  isPushPermissionGranted: vi.fn(),
  profileSet: vi.fn(),
  profileSetMultiValues: vi.fn(),
  recordEvent: vi.fn(),
};

/**
 * Only the status is preset. No earlier permission is stored, so the first check never sees a
 * previous refusal. The push account must be set before this call, because `connect` reads it.
 */
function start(pushNotificationsStatus?: ENotificationsStatus) {
  const storage = new SettingsStorage();
  storage.appSettings = { pushNotificationsStatus };
  const settingsManager = new SettingsManager(storage);
  const constants = { CLEVERTAP_PROFILE_ACCOUNTS_KEY: 'nvx-accounts' };
  const push = new Clevertap({ settingsManager, constants });
  push.connect(sdk);
  return { push, status: () => settingsManager.pushNotificationStatus };
}
/**
 * Looks at the latest profile update only, and is undefined if there was none.
 */
const profileAllowsPush = () => sdk.profileSet.mock.lastCall?.[0]['MSG-push'];

beforeEach(() => {
  settings.reports.pushAccount = 'account';
});
// The fake SDK outlives each test, so its recorded calls are cleared to keep the counts right.
afterEach(() => {
  settings.reports.pushAccount = '';
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

test('without an earlier choice the system asks for the permission, and each answer is saved', async () => {
  const { push, status } = start();
  await push.handlePushNotifications();
  const withFallbackToSettings = true;
  expect(sdk.promptForPushPermission).toHaveBeenCalledWith(withFallbackToSettings);
  // Asking does not change the status; only the answer does.
  expect(status()).toBeUndefined();
  // Nothing is awaited here, so the status has to be set before the first `await` in the code that
  // handles the answer.
  answerPermission(true);
  expect([status(), profileAllowsPush()]).toEqual(['enabled', true]);
  expect(sdk.createNotificationChannel).toHaveBeenCalledOnce();
  answerPermission(false);
  expect([status(), profileAllowsPush()]).toEqual(['disabled', false]);
});

test('on old versions of Android the app asks in its own dialog', async () => {
  // 30 is just below the limit of 31 from which the system asks.
  vi.spyOn(platform, 'androidApiLevel', 'get').mockReturnValue(30);
  const { push, status } = start();
  // This value must have no effect: below the limit the permission is not read, so it cannot turn
  // notifications on.
  sdk.isPushPermissionGranted.mockResolvedValue(true);
  await push.togglePushNotificationsBasedOnPermissions();
  expect(status()).toBeUndefined();

  // The index also picks the button: 0 is cancel and gives 'disabled', 1 is allow and gives
  // 'enabled'.
  for (const [i, expected] of ['disabled', 'enabled'].entries()) {
    push.promptPushPrimer();
    expect(currentConfirm.get()).toMatchObject({
      title: 'Enable Notifications',
      closeOnOverlayClick: false,
    });
    currentConfirm.close(currentConfirm.get()?.buttons[i]);
    currentConfirm.closed();
    expect(status()).toBe(expected);
  }
  expect(sdk.promptForPushPermission).not.toHaveBeenCalled();
});

test('while the system refuses notifications, the switch asks for the permission and stays off', async () => {
  const { push, status } = start('enabled');
  sdk.isPushPermissionGranted.mockResolvedValue(false);
  // The refusal turns 'enabled' into 'disabled'. As the status is then no longer undefined, this
  // call does not prompt, and the single prompt counted below comes from the request.
  await push.handlePushNotifications();
  expect(status()).toBe('disabled');
  await push.requestPushNotifications();
  expect(status()).toBe('disabled');
  expect(sdk.promptForPushPermission).toHaveBeenCalledOnce();
  answerPermission(true);
  expect(status()).toBe('enabled');

  sdk.isPushPermissionGranted.mockResolvedValue(true);
  await push.disablePushNotifications();
  // With the permission granted, the request enables notifications directly, so the count of
  // prompts stays at one.
  await push.requestPushNotifications();
  expect(status()).toBe('enabled');
  expect(sdk.promptForPushPermission).toHaveBeenCalledOnce();
});

test('a log-out turns notifications off until the next log-in', async () => {
  const { push, status } = start('enabled');
  const untilLogin = true;
  await push.disablePushNotifications(untilLogin);
  expect([status(), profileAllowsPush()]).toEqual(['disabledUntilLogin', false]);
  // The permission check leaves 'disabledUntilLogin' alone, and the log-in step then requests
  // notifications. The permission is not reported as refused, so they are enabled without a
  // prompt.
  await push.handlePushNotifications();
  expect(status()).toBe('enabled');
  expect(sdk.promptForPushPermission).not.toHaveBeenCalled();
});

// No earlier refusal is stored in these cases, so a granted permission does not revive 'disabled'.
// A refusal changes only 'enabled': an undefined status stays open, and the user can still be
// asked at the log-in.
test.each([
  ['enabled', false, 'disabled'],
  ['disabled', true, 'disabled'],
  [undefined, true, 'enabled'],
  [undefined, false, undefined],
  ['disabledUntilLogin', true, 'disabledUntilLogin'],
] as const)(
  'the status %s, with the permission %s at the return to the app, becomes %s',
  async (before, isGranted, after) => {
    const { push, status } = start(before);
    sdk.isPushPermissionGranted.mockResolvedValue(isGranted);
    await push.togglePushNotificationsBasedOnPermissions();
    expect(status()).toBe(after);
  },
);

test('notifications that the user turned off stay off until the permission is granted again', async () => {
  const { push, status } = start();
  const returnToAppWith = async (isGranted: boolean) => {
    sdk.isPushPermissionGranted.mockResolvedValue(isGranted);
    await push.togglePushNotificationsBasedOnPermissions();
    return status();
  };
  // Stores the refusal, while the status stays undefined.
  await returnToAppWith(false);
  // The permission is granted while the app is closed. Then the user turns notifications off.
  sdk.isPushPermissionGranted.mockResolvedValue(true);
  // Turning off also stores the permission as granted. If the refusal were still stored, the next
  // return would look like a new grant and give 'enabled'.
  await push.disablePushNotifications();
  expect(await returnToAppWith(true)).toBe('disabled');
  // Stores a refusal again, which makes the grant in the next step a new one.
  expect(await returnToAppWith(false)).toBe('disabled');
  expect(await returnToAppWith(true)).toBe('enabled');
});

test('the push profile lists the accounts of the network, and errors of the service are not thrown', () => {
  const { push } = start();
  // An empty list must not reach the SDK. The expected calls below therefore hold only the one for
  // 'alice', which is recorded although it throws.
  push.setUserAccounts([]);
  sdk.profileSetMultiValues.mockImplementationOnce(() => {
    throw new Error('offline');
  });
  push.setUserAccounts(['alice']);
  expect(sdk.profileSetMultiValues.mock.calls).toEqual([['nvx-accounts', ['alice']]]);
});

test('a build without a push service asks for no permission, but saves the user’s choice', async () => {
  // Has to be cleared before `start`, since `connect` then keeps no SDK.
  settings.reports.pushAccount = '';
  const { push, status } = start();
  await push.handlePushNotifications();
  await push.togglePushNotificationsBasedOnPermissions();
  expect(status()).toBeUndefined();
  // The profile update is dropped without an SDK, but the status is saved all the same.
  await push.enablePushNotifications();
  expect(status()).toBe('enabled');
  expect([sdk.promptForPushPermission, sdk.profileSet].flatMap((f) => f.mock.calls)).toEqual([]);
});
