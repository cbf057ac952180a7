/*
 * Checks what the user is told when the first attempt to save a file fails and the second
 * succeeds. The permission, the download, the gallery and the toasts are replaced, which leaves
 * the hook's own order of steps to be tested.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { permissions } from '@/platform/device/permissions';
import * as gallery from '@/platform/media/gallery';
import { toast } from '@/services/feedback/toast';
import * as media from './mediaFile';
import { EFileType, useDownloadFile } from './useDownloadFile';

afterEach(() => vi.restoreAllMocks());

test('a file that cannot be saved is reported as an error, and the next press tries again', async () => {
  vi.spyOn(permissions.storage, 'check').mockResolvedValue('granted');
  vi.spyOn(media, 'fetchMediaFile').mockResolvedValue({ name: 'a.png', bytes: new ArrayBuffer(1) });
  // The rejection applies to the first call only. The second call gets the resolved default.
  vi.spyOn(gallery, 'saveToGallery').mockResolvedValue().mockRejectedValueOnce(new Error('Full'));
  vi.spyOn(debug, 'error').mockReturnValue();
  // One function stands in for both kinds of toast, so its calls show their order across errors
  // and successes.
  const showToast = vi.fn(() => '');
  vi.spyOn(toast, 'error').mockImplementation(showToast);
  vi.spyOn(toast, 'success').mockImplementation(showToast);
  const { result } = renderHook(useDownloadFile);
  // `save` returns nothing to wait for, so each round waits for its toast. The second round would
  // show none if a failure left the hook locked.
  for (const times of [1, 2]) {
    await act(async () => result.current.save('https://gateway.test/a', EFileType.photo, 'a'));
    await waitFor(() => expect(showToast).toHaveBeenCalledTimes(times));
  }
  expect(showToast.mock.calls.flat()).toEqual(['Something went wrong', 'Successfully downloaded!']);
});
