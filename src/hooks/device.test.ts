/*
 * Tests the hooks that reach the device: permissions, clipboard, screen protection and sharing.
 * Several tests set or read the global `previewPhone`, and one checks the phone's permission
 * module against a mocked `expo-camera`. Outcomes are read from state that the hooks share, such
 * as the shown toasts and the open dialog, so each test has to leave that state empty for the next
 * one.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { haptics } from '@/platform/device/haptics';
import { permissions } from '@/platform/device/permissions';
import { permissions as phonePermissions } from '@/platform/device/permissions.ts';
import * as sharing from '@/platform/links/share';
import { enabled as switchShield } from '@/platform/media/screenShield';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { shownToasts, toast } from '@/services/feedback/toast';
import { useCopyString } from './useCopyString';
import { usePermission } from './usePermission';
import { usePreventScreenshot } from './usePreventScreenshot';
import { useSecureView } from './useSecureView';
import { useShare } from './useShare';

/**
 * Vitest moves `vi.mock` above the imports, so its factory can use only variables that are hoisted
 * as well.
 */
const system = vi.hoisted(() => ({ camera: { granted: false, canAskAgain: true } }));
vi.mock('expo-camera', () => ({
  Camera: {
    // Reads `system.camera` at each call, which lets a test replace the response between two
    // checks.
    getCameraPermissionsAsync: async () => system.camera,
  },
}));

const messages = () => shownToasts.get().map(({ message }) => message);
beforeEach(() => void vi.useFakeTimers());
// Toasts live outside the rendered hooks. Without `hideAll`, the next test would find old ones in
// `messages()`.
afterEach(() => {
  toast.hideAll();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a denied permission is requested again, and a blocked one leads to the settings', async () => {
  const { camera } = renderHook(usePermission).result.current;
  const calls: string[] = [];
  const check = () =>
    act(() =>
      camera.checkWithRequest(
        () => calls.push('denied'),
        () => calls.push('granted'),
      ),
    );

  // The phone answers the first request with a refusal, so the first check ends in 'denied'
  // without a dialog.
  previewPhone?.configure({ answer: 'cancel' });
  await check();
  expect(calls).toEqual(['denied']);
  await check();
  // The permission is blocked now. The dialog offers the settings, and "Cancel" counts as a refusal.
  const dialog = currentConfirm.get();
  expect(dialog).toMatchObject({
    title: 'Camera permission is denied',
    closeOnOverlayClick: false,
  });
  expect(dialog?.buttons.map(({ text }) => text)).toEqual(['Cancel', 'Open settings']);
  expect(calls).toEqual(['denied']);
  // The refusal is reported only after the user has answered: `calls` still had one entry while
  // the dialog was open.
  currentConfirm.close(dialog?.buttons[0]);
  currentConfirm.closed();
  expect(calls).toEqual(['denied', 'denied']);

  previewPhone?.configure({ permissions: { camera: 'granted' } });
  await check();
  expect(calls).toEqual(['denied', 'denied', 'granted']);

  // A device without a camera counts as a refusal too, but a toast explains it instead of the
  // dialog.
  vi.spyOn(permissions.camera, 'check').mockResolvedValue('unavailable');
  await check();
  expect(calls.at(-1)).toBe('denied');
  expect(messages()).toEqual([expect.stringContaining('unavailable on this device')]);
});

test('a permission on a phone is granted, denied, or blocked if the user cannot be asked again', async () => {
  // The first response shows that `granted` wins even if the user cannot be asked again.
  // `canAskAgain` matters only for the other two.
  const responses = [
    { granted: true, canAskAgain: false },
    { granted: false, canAskAgain: true },
    { granted: false, canAskAgain: false },
  ];
  const read: string[] = [];
  for (const response of responses) {
    system.camera = response;
    read.push(await phonePermissions.camera.check());
  }
  expect(read).toEqual(['granted', 'denied', 'blocked']);
});

test('a copy is confirmed only when the text is on the clipboard', async () => {
  const vibrate = vi.spyOn(haptics, 'success').mockReturnValue(undefined);
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  const { copyString } = renderHook(useCopyString).result.current;
  await copyString('X-tavro1');
  expect(write).toHaveBeenCalledExactlyOnceWith('X-tavro1');
  expect(vibrate).toHaveBeenCalledOnce();
  expect(messages()).toEqual(['Successfully copied!']);
  vi.advanceTimersByTime(2000);
  expect(messages()).toEqual([]);

  // After a failed write the count of vibrations must stay at the one from the successful copy.
  write.mockRejectedValue(new Error('not allowed'));
  await copyString('X-tavro1');
  expect(messages()).toEqual(['Something went wrong']);
  expect(vibrate).toHaveBeenCalledOnce();
});

test('the screen stays protected until the last component with a secret is unmounted', () => {
  const first = renderHook(usePreventScreenshot);
  const second = renderHook(usePreventScreenshot);
  first.unmount();
  expect(previewPhone?.isScreenProtected).toBe(true);
  second.unmount();
  expect(previewPhone?.isScreenProtected).toBe(false);
});

test('useSecureView, the screen shield and usePreventScreenshot each end only their own protection', () => {
  const view = renderHook(() => useSecureView());
  // The shield is a switch and not a counter: on, on, off leaves it off. If it counted, one
  // protection would remain and the last expectation would fail.
  switchShield(true);
  switchShield(true);
  switchShield(false);
  expect(previewPhone?.isScreenProtected).toBe(true);
  const screen = renderHook(usePreventScreenshot);
  view.unmount();
  expect(previewPhone?.isScreenProtected).toBe(true);
  screen.unmount();
  expect(previewPhone?.isScreenProtected).toBe(false);
});

test('a toast says why the share sheet did not open', async () => {
  // The hook has to catch this rejection itself, otherwise `act` would reject and fail the test.
  vi.spyOn(sharing, 'share').mockRejectedValue(new Error('No app takes it'));
  const { result } = renderHook(useShare);
  await act(async () => result.current.share({ message: 'alice' }));
  expect(messages()).toEqual(['Sharing error: No app takes it']);
});
